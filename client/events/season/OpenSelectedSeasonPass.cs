using Corvane.Modules;
using Corvane.Services;

namespace Corvane.Events;

/// <summary>A link to one season, named by its id.</summary>
public sealed class OpenSelectedSeasonPass : DeeplinkBehaviour
{
    protected override async Task TryProcess()
    {
        if (SeasonPass.InstanceReadonly.progress?.data.itemIdAsString != deepLinkText)
            await ShowUnavailablePopUp();
        // By itself it opens no second time.
        else if (GameSceneSeasonPass.Get() is { IsAlreadyShow: false } season)
        {
            if (SeasonPass.InstanceReadonly.CanReceiveFinalAwards)
                season.FinishWithNotify().Forget();
            else
                await season.ShowSeasonPassScreen();
        }
    }
}
