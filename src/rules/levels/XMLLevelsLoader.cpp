#include "rules/levels/XMLLevelsLoader.hpp"

#include "rules/levels/LevelDataManager.hpp"
#include "rules/levels/LevelsFile.hpp"
#include "rules/levels/LevelsHost.hpp"

void XMLLevelsLoader::fetchLevelsXML() {
    if (_cachedLevelsLoaded && !_host.updatedLevelsAvailable()) return;
    _cachedLevelsLoaded = true;

    std::unique_ptr<LevelsFile> downloaded;
    if (auto text = _host.getLevelsXML(); text && LevelsFile::isXML(*text))
        downloaded = LevelsFile::read(std::move(*text));
    if (downloaded && !downloaded->isComplete()) downloaded.reset();
    _manager.setFiles(_host.packagedLevels(), std::move(downloaded));
}
