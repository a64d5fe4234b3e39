#pragma once

// What the makers have to ask before they may collect anything, in the languages in which the policy itself is written. It
// follows the device's language and not the game's.

struct PrivacyTexts {
    const char* language;
    const char *terms, *policy; // to be read
    struct {
        const char *title, *message, *confirm;
    } accept;
    struct {
        const char *title, *message, *ok;
    } updated;
    struct {
        const char *title, *message, *read, *change;
    } settings;
    struct {
        const char *title, *message, *lessRelevant, *personalized;
    } ads;
};

constexpr PrivacyTexts PRIVACY_TEXTS[] = {
    {.language = "en", // also for all other languages
     .terms = "Terms of Service",
     .policy = "Privacy Policy",
     .accept = {"Important",
                "Please confirm that you're over the age of sixteen and have read, understood and accepted Orrinvale's "
                "Terms of Service and Privacy Policy.",
                "Confirm"},
     .updated = {"Important", "Our Privacy Policy has been updated.", "OK"},
     .settings = {"Privacy Settings", "Read our Privacy Policy or change or revoke your consent for personalized ads.",
                  "Read Privacy Policy", "Change/Revoke Consent"},
     .ads = {"Personalized Ads",
             "You can choose between personalized or less relevant ads. Details are in our Privacy Policy. You can "
             "change your consent at any time.",
             "Show less relevant ads", "Show personalized ads"}},
    {.language = "nl",
     .terms = "Servicevoorwaarden",
     .policy = "Privacybeleid",
     .accept = {"Belangrijk",
                "Bevestig dat u ouder bent dan zestien jaar en de Servicevoorwaarden en het Privacybeleid van "
                "Orrinvale hebt gelezen, begrepen en geaccepteerd.",
                "Bevestigen"},
     .updated = {"Belangrijk", "Ons privacybeleid is bijgewerkt.", "OK"},
     .settings = {"Privacy instellingen",
                  "Lees ons Privacybeleid of wijzig of herroep uw toestemming voor gepersonaliseerde advertenties.",
                  "Lees Privacybeleid", "Toestemming wijzigen/intrekken"},
     .ads = {"Gepersonaliseerde advertenties",
             "U kunt kiezen tussen gepersonaliseerde of minder relevante advertenties. Details staan in ons "
             "privacybeleid. U kunt uw toestemming op elk gewenst moment wijzigen.",
             "Toon minder relevante advertenties", "Toon gepersonaliseerde advertenties"}},
    {.language = "de",
     .terms = "Nutzungsbedingungen",
     .policy = "Datenschutzrichtlinie",
     .accept = {"Wichtig",
                "Bitte bestätige, dass du über sechzehn Jahre alt bist und die Nutzungsbedingungen und "
                "Datenschutzbestimmungen von Orrinvale gelesen, verstanden und akzeptiert hast.",
                "Bestätigen"},
     .updated = {"Wichtig", "Unsere Datenschutzrichtlinie wurde aktualisiert.", "OK"},
     .settings = {"Datenschutzeinstellungen",
                  "Lesen Sie unsere Datenschutzrichtlinie oder ändern oder widerrufen Sie Ihre Zustimmung für "
                  "personalisierte Anzeigen.",
                  "Lesen Sie die Datenschutzrichtlinie", "Zustimmung ändern/widerrufen"},
     .ads = {"Personalisierte Werbung",
             "Sie können zwischen personalisierten und weniger relevanten Anzeigen wählen. Details finden Sie in "
             "unserer Datenschutzerklärung. Sie können Ihre Einwilligung jederzeit ändern.",
             "Weniger relevante Werbung anzeigen", "Personalisierte Werbung anzeigen"}},
    {.language = "fr",
     .terms = "Conditions d’utilisation",
     .policy = "Politique de confidentialité",
     .accept = {"Important",
                "Veuillez confirmer que vous avez plus de seize ans et que vous avez lu, compris et accepté les "
                "conditions d’utilisation et la politique de confidentialité d’Orrinvale.",
                "Confirmer"},
     .updated = {"Important", "Notre politique de confidentialité a été mise à jour.", "OK"},
     .settings = {"Paramètres de confidentialité",
                  "Lisez notre politique de confidentialité ou modifiez ou révoquez votre consentement pour les "
                  "annonces personnalisées.",
                  "Lire la politique de confidentialité", "Modifier/révoquer le consentement"},
     .ads = {"Annonces personnalisées",
             "Vous pouvez choisir entre des annonces personnalisées ou moins pertinentes. Les détails sont dans notre "
             "politique de confidentialité. Vous pouvez modifier votre consentement à tout moment.",
             "Afficher les annonces moins pertinentes", "Afficher les annonces personnalisées"}},
    {.language = "es",
     .terms = "Condiciones de servicio",
     .policy = "Política de privacidad",
     .accept = {"Importante",
                "Confirme que tiene más de dieciséis años y que ha leído, entendido y aceptado las Condiciones de "
                "servicio y la Política de privacidad de Orrinvale.",
                "Confirmar"},
     .updated = {"Importante", "Nuestra política de privacidad fue actualizada.", "OK"},
     .settings = {"Anuncios personalizados",
                  "Lea nuestra política de privacidad o cambie o revoque su consentimiento para anuncios "
                  "personalizados.",
                  "Lea la política de privacidad", "Cambiar/revocar consentimiento"},
     .ads = {"Anuncios personalizados",
             "Puedes elegir entre anuncios personalizados o menos relevantes. Los detalles están en nuestra política "
             "de privacidad. Puede cambiar su consentimiento en cualquier momento.",
             "Mostrar anuncios menos relevantes", "Mostrar anuncios personalizados"}},
    {.language = "pt",
     .terms = "Termos de serviço",
     .policy = "Política de Privacidade",
     .accept = {"Importante",
                "Confirme que você tem mais de dezesseis anos e que leu, entendeu e aceitou os Termos de serviço e a "
                "Política de Privacidade da Orrinvale.",
                "Confirmar"},
     .updated = {"Importante", "Nossa Política de Privacidade foi atualizada.", "OK"},
     .settings = {"Configurações de privacidade",
                  "Leia nossa Política de Privacidade ou altere ou revogue seu consentimento para anúncios "
                  "personalizados.",
                  "Leia a Política de Privacidade", "Alterar/revogar consentimento"},
     .ads = {"Anúncios personalizados",
             "Você pode escolher entre anúncios personalizados ou menos relevantes. Detalhes estão na nossa Política "
             "de Privacidade. Você pode alterar seu consentimento a qualquer momento.",
             "Mostrar anúncios menos relevantes", "Mostrar anúncios personalizados"}},
    {.language = "it",
     .terms = "Condizioni di servizio",
     .policy = "Informativa sulla privacy",
     .accept = {"Importante",
                "Conferma di aver compiuto 16 anni e di aver letto e accettato le condizioni di servizio e "
                "l’informativa sulla privacy di Orrinvale.",
                "Conferma"},
     .updated = {"Importante", "La nostra politica sulla privacy è stata aggiornata.", "OK"},
     .settings = {"Impostazioni della privacy",
                  "Leggi la nostra politica sulla privacy o modifica o revoca il tuo consenso per gli annunci "
                  "personalizzati.",
                  "Leggi l’informativa sulla privacy", "Modifica/Revoca consenso"},
     .ads = {"Annunci personalizzati",
             "Puoi scegliere tra annunci personalizzati o meno pertinenti. I dettagli sono nella nostra politica sulla "
             "privacy. Puoi cambiare il tuo consenso in qualsiasi momento.",
             "Mostra annunci meno pertinenti", "Mostra annunci personalizzati"}},
};
