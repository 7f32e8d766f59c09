using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Modules;

namespace Corvane.Gui.Events;

/// <summary>Each season may bring screens of its own.</summary>
public sealed class SeasonPassSceneProvider : ProfileSceneProvider
{
    protected override AssetReferenceScene? GetSceneRefInternal(string name) => name switch
    {
        // By then the next season may have begun.
        nameof(SeasonPassEndScreen) => GameSceneSeasonPass.Get()?.FinishedData?.data.endScreen,
        nameof(SeasonPassStartEventScreen) => Season?.startScreen,
        nameof(SeasonPassScreen) => Season?.mainScreen,
        nameof(SeasonPassAwardScreen) => Season?.awardScreen,
        nameof(SeasonPassOfferScreen) => Season?.offerScreen,
        nameof(SeasonPassGoldLastChanceScreen) => Season?.goldLastChanceScreen,
        _ => null,
    };

    static SeasonPassData? Season => SeasonPass.InstanceReadonly.progress?.data;
}
