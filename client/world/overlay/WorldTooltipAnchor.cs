using Corvane.Gui;
using Corvane.Gui.World;
using Corvane.Story;

namespace Corvane.World;

/// <summary>Keeps a tooltip above a point of the world, and hides it during scenarios and while certain screens are open.</summary>
sealed class WorldTooltipAnchor(WorldUIHolder owner, float height, EntityTooltipBase tooltip, UIComponent? inSight)
    : WorldUIAnchor(owner, height, tooltip, inSight)
{
    /// <summary>Whether a scenario or a screen hides the tooltip. Each counts only if it began while the tooltip was open.</summary>
    bool _isBehindScenario, _isBehindScreen;

    public EntityTooltipBase Tooltip => tooltip;

    /// <summary>Returns the area of a visible tooltip, for which signs make room. Null if it closes other tooltips: then it may cover signs.</summary>
    public override RectF? GetSignArea() =>
        tooltip is EntityTooltip { Object.IsLive: true, Shown: true, InfluenceOtherTips: false } ? tooltip.Object.GetContentArea() : null;

    protected override void OnCreate()
    {
        var events = EventManager.Instance;
        Own(events.AddHandler<Scenario.Changed>(OnScenarioChanged));
        Own(events.AddHandler<ScreenController.ScreenOpen>(OnScreenOpen));
        Own(events.AddHandler<ScreenController.ScreenClose>(OnScreenClose));
        tooltip.OnShow += () => Cover(isBehindScenario: false, isBehindScreen: false);
        // Inactive objects aren't updated, so a hidden anchor wouldn't notice that its tooltip was destroyed.
        tooltip.OnDestroyed += _ => this.DestroyObject();
    }

    void OnScenarioChanged(Scenario.Changed change)
    {
        if (tooltip.Shown && tooltip.HideOnScenario)
            Cover(change.scenario.IsActive, _isBehindScreen);
    }

    void OnScreenOpen(ScreenController.ScreenOpen change) => OnScreenChanged(change.screen.screenType, open: true);
    void OnScreenClose(ScreenController.ScreenClose change) => OnScreenChanged(change.screen.screenType, open: false);

    /// <summary>Hides the tooltip behind an open screen that requires this. There is only one such screen at a time.</summary>
    void OnScreenChanged(ScreenType screen, bool open)
    {
        if (tooltip.Shown && tooltip.HideOnScreen(screen))
            Cover(_isBehindScenario, open);
    }

    /// <summary>Hides the tooltip if one of the values is true, and shows it again otherwise.</summary>
    void Cover(bool isBehindScenario, bool isBehindScreen)
    {
        _isBehindScenario = isBehindScenario;
        _isBehindScreen = isBehindScreen;
        IsCovered = isBehindScenario || isBehindScreen;
    }
}
