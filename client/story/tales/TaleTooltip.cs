using Corvane.Gui.World;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shows the progress of the running tale above one of its objects.</summary>
public sealed class TaleTooltip : SignTooltip
{
    const float IconSize = 72;

    readonly Image _iconImage = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(IconSize) } };
    readonly ProgressBar _progressBar;

    public TaleTooltip()
    {
        var bar = new Bar(Tone.Honey, 40).Sized(210, 40);
        _progressBar = new(bar);
        var icon = new Panel { Children = [_iconImage] }.Sized(IconSize * .86f, IconSize * .6f);
        var bubble = new Bubble(new Row { Gap = 10, Align = new(.5f), Children = [icon, bar] }) { Padding = new(18, 14), TailLength = 26 };
        Children = [bubble.OverCenter()];
    }

    protected override void OnEnable()
    {
        OwnWhileEnabled(Tales.Follow(Refresh));
        OwnWhileEnabled(EventManager.Instance.AddHandler<GameSceneTales.Changed>(_ => Refresh()));
    }

    void Refresh()
    {
        if (GameSceneTales.Get() is not { ActiveTale: { } tale } tales)
            return;
        _iconImage.Show(tale.rewardItem?.icon.GetSprite());
        // Also count the letters of completed actions that the player hasn't collected on the tale's screen yet.
        _progressBar.SetProgress(Math.Min(Tales.InstanceReadonly.progress?.EarnedRewardAmount ?? 0, tales.TotalRewardAmount), tales.TotalRewardAmount);
    }
}
