using Corvane.Gui.World;
using Corvane.Gui;
using Corvane.Story;

namespace Corvane.World;

/// <summary>Keeps a tooltip over a point of the world, and out of the way of stories and of screens that show the same thing.</summary>
sealed class WorldTooltipPlace(WorldUIHolder owner, float height, EntityTooltipBase tooltip, UIComponent? inSight) : WorldUIPlace(owner, height, tooltip, inSight)
{
    bool _isBehindStory, _isBehindScreen;

    public EntityTooltipBase Tooltip => tooltip;

    protected override bool IsCovered => _isBehindStory || _isBehindScreen;

    protected override void OnCreate()
    {
        var events = EventManager.Instance;
        Own(events.AddHandler<Scenario.Changed>(OnScenarioChanged));
        Own(events.AddHandler<ScreenController.ScreenOpen>(OnScreenOpen));
        Own(events.AddHandler<ScreenController.ScreenClose>(OnScreenClose));
        tooltip.OnShow += Uncover;
        // While it is hidden, the place doesn't see by itself that its content has gone.
        tooltip.OnDestroyed += _ => this.DestroyObject();
    }

    /// <summary>Who shows a tooltip during a story or over a screen means it to be seen there.</summary>
    void Uncover()
    {
        _isBehindStory = _isBehindScreen = false;
        UpdateActive();
    }

    void OnScenarioChanged(Scenario.Changed change) => Cover(ref _isBehindStory, change.scenario.IsActive, tooltip.HideOnScenario);

    void OnScreenOpen(ScreenController.ScreenOpen change) => Cover(ref _isBehindScreen, true, tooltip.HideOnScreen(change.screen.screenType));

    void OnScreenClose(ScreenController.ScreenClose change) => Cover(ref _isBehindScreen, false, tooltip.HideOnScreen(change.screen.screenType));

    void Cover(ref bool isBehind, bool value, bool concernsIt)
    {
        if (!tooltip.Shown || !concernsIt)
            return;
        isBehind = value;
        UpdateActive();
    }
}
