/*
 * Extends a resource counter with the energy limit and a pill for the remaining time. Timer events
 * only invalidate it, and UpdateData reads the limit and the range afresh.
 */
using Corvane.Games;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>Shows the player's energy for the sorting yard, its limit and the time until the next refill.</summary>
public sealed class BlastEnergyCount : ResourceCount
{
    readonly TimeLabel _time = new("", Palette.Cocoa, 24);
    readonly Pill _pill;

    public BlastEnergyCount() : base(ItemStack.BlastEnergy(1), width: 226)
    {
        _pill = new(40, _time) { Rect = { Anchor = Anchor.Bottom with { Pivot = new(.5f) }, Position = new(16, -22) } };
        Object.AddChild(_pill);
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<GameSceneBlast.TimerUpdated>(_ => Invalidate()));
    }

    protected override void UpdateData()
    {
        base.UpdateData();
        // The slash is part of the text, so a limit of 5 gives "/5".
        Counter.Limit = $"/{Module.currency[CurrencyType.BlastEnergy].GetLimit()}";
        var range = GameSceneBlast.Get()?.Range;
        // Without a scene or a range, the pill is hidden and its label keeps the old text.
        _pill.Object.Active = range != null;
        if (range is { } next)
            _time.Localized(new LTimeLeft(next.end));
    }
}
