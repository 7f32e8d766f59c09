using Corvane.Games;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>The main screen's button for the expedition that belongs to no event. A click opens its map.</summary>
public sealed class JourneyButton : HudButton<Expeditions>
{
    /// <summary>The name of the expedition. A long name gets a smaller font, so that it stays within the screen.</summary>
    readonly Label _name = Lettering.Plain("", 24).Aligned(.5f).Shrinking(16);
    ActiveExpedition? _journey;

    public JourneyButton() : base(new(124, 136))
    {
        _name.Rect.PreferredWidth = 132;
        Body.Add(Icons.Image("boat", 118).Around(62, 58), new Pill(40, _name).Around(62, 114));
    }

    protected override void UpdateData()
    {
        _journey = ExpeditionSystem.ActiveExpeditions.FirstOrDefault(expedition => expedition.Event == null);
        IsShown = _journey != null;
        if (_journey != null)
            _name.Localized(_journey.Data.caption);
    }

    protected override void Open() => _journey?.LoadCurrentLocation().Forget();
}
