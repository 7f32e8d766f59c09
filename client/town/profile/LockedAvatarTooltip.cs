using Corvane.Events;

namespace Corvane.Gui.Town;

/// <summary>Explains that an avatar is an award of the season, with a button that leads the player to the award.</summary>
public sealed class LockedAvatarTooltip : TooltipBase
{
    static readonly Lkey Season = "Season prize";
    static readonly Lkey ShowIt = "Show me";

    SeasonPassProgress.SearchAwardData? _award;

    public LockedAvatarTooltip()
    {
        ShowButton.Clicked = () => ShowSeason().Forget();
        Bubble.Add(Lettering.Plain("", 30).Localized(Season), ShowButton.Sized(240, 70));
    }

    public BlockButton ShowButton { get; } = new BlockButton(Tone.Honey, radius: 20) { FontSize = 30, IgnoresDoubleClicks = true }.Localized(ShowIt);

    public void Show(UIRect target, SeasonPassProgress.SearchAwardData award)
    {
        _award = award;
        Show(target, changeEvent: null);
    }

    Task ShowSeason()
    {
        Close();
        return ScreenController.LeaveFor(() =>
            SeasonPass.InstanceReadonly.IsActiveNotCompleted && GameSceneSeasonPass.Get() is { } season ? season.ShowAward(_award!) : Task.CompletedTask);
    }
}
