#include "app/Config.hpp"

#include "base/Fields.hpp"
#include "platform/files/Files.hpp"

namespace {

const Fields<Config::Record>& settingFields() {
    using R = Config::Record;
    static const Fields<R> fields = Fields<R>()
                                        .add("backend", &R::backend)
                                        .add("backendKey", &R::backendKey)
                                        .add("graph", &R::graph)
                                        .add("terms", &R::terms)
                                        .add("policy", &R::policy)
                                        .add("support", &R::support)
                                        .add("googleid", &R::googleid)
                                        .add("payments", &R::payments)
                                        .add("androidlicensekey", &R::androidlicensekey)
                                        .add("admobid", &R::admobid)
                                        .add("admobbannerid", &R::admobbannerid)
                                        .add("adsProviderAppKey", &R::adsProviderAppKey)
                                        .add("batchsenderid", &R::batchsenderid)
                                        .add("promoImpressions", &R::promoImpressions)
                                        .add("promoClicks", &R::promoClicks);
    return fields;
}

} // namespace

void Config::read(const std::filesystem::path& settings) {
    CONFIG = {};
    if (!std::filesystem::exists(settings)) return;
    Files::read(settings, [](const std::string& text) { settingFields().read(CONFIG, nlohmann::json::parse(text)); });
}
