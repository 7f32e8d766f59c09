using Corvane.Events;

namespace Corvane.Gui.Town;

/// <summary>Explains that an avatar is an award of the season, with a button that leads the player to the award.</summary>
public sealed class LockedAvatarTooltip : TooltipBase
{
    static readonly Lkey Season = "Season prize";
    static readonly Lkey ShowIt = "Show me";

    public LockedAvatarTooltip() => Bubble.Add(Lettering.Plain("", 30).Localized(Season), ShowButton.Sized(240, 70));

    public BlockButton ShowButton { get; } = new BlockButton(Tone.Honey, radius: 20) { FontSize = 30, IgnoresDoubleClicks = true }.Localized(ShowIt);

    public void Show(UIRect target, SeasonPassProgress.SearchAwardData award)
    {
        ShowButton.Clicked = () =>
        {
            Close();
            ScreenController.LeaveFor(() => ShowAward(award)).Forget();
        };
        Show(target, changeEvent: null);
    }

    /// <summary>Shows the award on the season's screen. Called when all other screens have closed. If the season has ended by then, nothing opens.</summary>
    static async Task ShowAward(SeasonPassProgress.SearchAwardData award)
    {
        if (SeasonPass.InstanceReadonly.IsActiveNotCompleted && GameSceneSeasonPass.Get() is { } season)
            await season.ShowAward(award);
    }
}
