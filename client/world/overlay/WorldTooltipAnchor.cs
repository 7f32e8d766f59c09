using Corvane.Gui;
using Corvane.Gui.World;
using Corvane.Story;

namespace Corvane.World;

/// <summary>Keeps a tooltip above a point of the world, and hides it during scenarios and while certain screens are open.</summary>
sealed class WorldTooltipAnchor(WorldUIHolder owner, float height, EntityTooltipBase tooltip, UIComponent? inSight)
    : WorldUIAnchor(owner, height, tooltip, inSight)
{
    bool _isBehindStory, _isBehindScreen;

    public EntityTooltipBase Tooltip => tooltip;

    /// <summary>Returns the rectangle around a tooltip that stays open. All others close when the player presses something else.</summary>
    public override RectF? GetSignArea()
    {
        if (tooltip is not EntityTooltip { Object.IsLive: true, Shown: true, InfluenceOtherTips: false })
            return null;
        RectF? all = null;
        foreach (var child in tooltip.Children)
            if (child is { Active: true, HasRect: true, Rect: var part })
            {
                var area = part.Local.Shift(part.Position);
                all = all?.Union(area) ?? area;
            }
        return all;
    }

    protected override void OnCreate()
    {
        var events = EventManager.Instance;
        Own(events.AddHandler<Scenario.Changed>(OnScenarioChanged));
        Own(events.AddHandler<ScreenController.ScreenOpen>(OnScreenOpen));
        Own(events.AddHandler<ScreenController.ScreenClose>(OnScreenClose));
        tooltip.OnShow += Uncover;
        // Inactive objects aren't updated, so a hidden anchor wouldn't notice that its tooltip was destroyed.
        tooltip.OnDestroyed += _ => this.DestroyObject();
    }

    /// <summary>Called when the tooltip is shown. Makes it visible even if an open screen or a running scenario would usually hide it.</summary>
    void Uncover() => _isBehindStory = _isBehindScreen = IsCovered = false;

    void OnScenarioChanged(Scenario.Changed change) => Cover(ref _isBehindStory, change.scenario.IsActive, tooltip.HideOnScenario);

    void OnScreenOpen(ScreenController.ScreenOpen change) => Cover(ref _isBehindScreen, true, tooltip.HideOnScreen(change.screen.screenType));

    void OnScreenClose(ScreenController.ScreenClose change) => Cover(ref _isBehindScreen, false, tooltip.HideOnScreen(change.screen.screenType));

    /// <summary>Hides or shows an open tooltip if a scenario or a screen concerns it.</summary>
    void Cover(ref bool isBehind, bool value, bool concernsIt)
    {
        if (!tooltip.Shown || !concernsIt)
            return;
        isBehind = value;
        IsCovered = _isBehindStory || _isBehindScreen;
    }
}
