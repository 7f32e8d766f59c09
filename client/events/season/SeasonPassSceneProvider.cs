using Corvane.Events;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>Chooses the design of the season's screens. Each season's record can define its own.</summary>
public sealed class SeasonPassSceneProvider : ProfileSceneProvider
{
    protected override AssetReferenceScene? GetSceneRefInternal(string name) => name switch
    {
        // The profile may no longer contain the season that has ended, so its record comes from FinishedData.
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
