using Corvane.Games;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Games;

/// <summary>The way to the expedition that belongs to no event. Its boat leaves at once.</summary>
public sealed class JourneyButton : HudButton<Expeditions>
{
    /// <summary>A longer name would leave the screen. It gets smaller letters instead.</summary>
    readonly Label _name = Lettering.Plain("", 24);
    ActiveExpedition? _journey;

    public JourneyButton() : base(new(124, 136))
    {
        (_name.Align, _name.MinFontSize, _name.Rect.PreferredWidth) = (new(.5f), 16, 132);
        Body.Add(Icons.Image("boat", 118).Around(62, 58), new Pill(40, _name).Around(62, 114));
    }

    /// <summary>What is clicked.</summary>
    public SceneObject Target => Body.Object;

    protected override void UpdateData()
    {
        _journey = ExpeditionSystem.ActiveExpeditions.FirstOrDefault(expedition => expedition.Event == null);
        IsShown = _journey != null;
        if (_journey != null)
            _name.Localized(_journey.Data.caption);
    }

    protected override void Open() => _journey?.LoadCurrentLocation().Forget();
}
