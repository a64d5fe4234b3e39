#include "services/PrivacyManager.hpp"

#include "app/Application.hpp"
#include "cloud/CloudManager.hpp"
#include "services/RIZizuzuRever.hpp"

bool PrivacyManager::isPolicyAccepted() const {
    return app().mobile().isPPAccepted();
}

void PrivacyManager::checkPolicyAcceptance() {
    if (isPolicyAccepted()) return;
    app().mobile().showPPAccept(this, [] {
        app().cloudManager().sync(true);
        app().acceptedPPEvent.dispatch();
    });
}
