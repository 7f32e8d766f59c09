using Corvane.Services;

namespace Corvane.Events;

/// <summary>Opens a season from a link that contains the season's id.</summary>
public sealed class OpenSelectedSeasonPass : DeeplinkBehaviour
{
    protected override async Task TryProcess()
    {
        if (SeasonPass.InstanceReadonly.progress?.data.itemIdAsString != deepLinkText)
            await ShowUnavailablePopUp();
        // If the season's screen has opened automatically before the link is processed, the link doesn't open it again.
        else if (GameSceneSeasonPass.Get() is { IsAlreadyShow: false } season)
        {
            if (SeasonPass.InstanceReadonly.CanReceiveFinalAwards)
                season.FinishWithNotify().Forget();
            else
                await season.ShowSeasonPassScreen();
        }
    }
}
