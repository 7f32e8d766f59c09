/*
 * Builds the labels and timers once in the constructor; each call of Show then fills in the name
 * and both time ranges before the base class opens the bubble with its edit button.
 */
using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>A tooltip with two countdowns: until a building's skin gives its next reward, and until the skin stops giving rewards.</summary>
public sealed class CitySlotSkinRewardTooltip : BaseCitySlotSkinTooltip
{
    static readonly Lkey caption = "The next present comes in";
    static readonly Lkey availableTime = "There will be presents for another";

    readonly LText _title = new(Lettering.Plain("", 32));
    readonly DisplayTimer _nextReward = NewTimer(Tone.Honey), _available = NewTimer(Tone.Sky);

    public CitySlotSkinRewardTooltip() => Content.Add(
        _title,
        Lettering.Plain("", 24, Palette.Mocha).Localized(caption),
        _nextReward,
        Lettering.Plain("", 24, Palette.Mocha).Localized(availableTime),
        _available);

    public override bool AutoHide => true;

    /// <summary>
    /// Needs an argument typed as CitySlotBehaviour. With an EntityBehaviour, the inherited
    /// overload runs instead and leaves the name and countdowns unset.
    /// </summary>
    public Task Show(CitySlotBehaviour slot)
    {
        _title.text = slot.GetName();
        _nextReward.range = TimeRange.FromNow(slot.skinReward.NearRewardTime);
        _available.range = TimeRange.FromNow(slot.skinReward.AvailableTime);
        return base.Show(slot);
    }

    /// <summary>
    /// The same bar is the timer's child and its progress display, so both uses must share one
    /// instance.
    /// </summary>
    static DisplayTimer NewTimer(Tone tone)
    {
        var bar = new Bar(tone, 40) { Rect = { Size = new(260, 40) } };
        return new() { progressBar = new(bar, ProgressBarFormat.Countdown), Rect = { Size = new(260, 40) }, Children = [bar] };
    }
}
