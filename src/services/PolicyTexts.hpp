#pragma once

// The question that comes before play, in the languages in which the policy itself is written. The system's own dialog
// shows it, so it follows the device's language and not the game's.

struct PolicyText {
    const char *language, *title, *message, *confirm, *terms, *policy;
};

constexpr PolicyText POLICY_TEXTS[] = {
    {"en", "Important",
     "Please confirm that you're over the age of sixteen and have read, understood and accepted Orrinvale's Terms of "
     "Service and Privacy Policy.",
     "Confirm", "Terms of Service", "Privacy Policy"}, // also for all other languages
    {"nl", "Belangrijk",
     "Bevestig dat u ouder bent dan zestien jaar en de Servicevoorwaarden en het Privacybeleid van Orrinvale hebt "
     "gelezen, begrepen en geaccepteerd.",
     "Bevestigen", "Servicevoorwaarden", "Privacybeleid"},
    {"de", "Wichtig",
     "Bitte bestätige, dass du über sechzehn Jahre alt bist und die Nutzungsbedingungen und Datenschutzbestimmungen "
     "von Orrinvale gelesen, verstanden und akzeptiert hast.",
     "Bestätigen", "Nutzungsbedingungen", "Datenschutzrichtlinie"},
    {"fr", "Important",
     "Veuillez confirmer que vous avez plus de seize ans et que vous avez lu, compris et accepté les conditions "
     "d’utilisation et la politique de confidentialité d’Orrinvale.",
     "Confirmer", "Conditions d’utilisation", "Politique de confidentialité"},
    {"es", "Importante",
     "Confirme que tiene más de dieciséis años y que ha leído, entendido y aceptado las Condiciones de servicio y la "
     "Política de privacidad de Orrinvale.",
     "Confirmar", "Condiciones de servicio", "Política de privacidad"},
    {"pt", "Importante",
     "Confirme que você tem mais de dezesseis anos e que leu, entendeu e aceitou os Termos de serviço e a Política de "
     "Privacidade da Orrinvale.",
     "Confirmar", "Termos de serviço", "Política de Privacidade"},
    {"it", "Importante",
     "Conferma di aver compiuto 16 anni e di aver letto e accettato le condizioni di servizio e l’informativa sulla "
     "privacy di Orrinvale.",
     "Conferma", "Condizioni di servizio", "Informativa sulla privacy"},
};
