#include "services/PrivacyManager.hpp"

#include "app/Application.hpp"
#include "cloud/CloudManager.hpp"
#include "services/RIZizuzuRever.hpp"
#include "settings/AccountDeletionManager.hpp"

bool PrivacyManager::isPolicyAccepted() const {
    return app().get<RIZizuzuRever>().isPPAccepted();
}

void PrivacyManager::checkPolicyAcceptance() {
    if (isPolicyAccepted() || app().get<AccountDeletionManager>().accountDeleted()) return;
    app().get<RIZizuzuRever>().showPPAccept(this, [this] {
        app().get<CloudManager>().sync(true);
        acceptedPPEvent.dispatch();
    });
}
