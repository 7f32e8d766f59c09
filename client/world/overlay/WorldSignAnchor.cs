using Corvane.Story;

namespace Corvane.World;

/// <summary>Keeps a sign, or other UI that isn't a tooltip, above a point of the world, and hides it during scenarios.</summary>
sealed class WorldSignAnchor(WorldUIHolder owner, float height, UIComponent content, UIComponent? inSight)
    : WorldUIAnchor(owner, height, content, inSight)
{
    public override RectF? GetSignArea() => Content is Pin { Object.IsLive: true } ? Content.Rect.Local : null;

    protected override void OnCreate()
    {
        IsCovered = Scenario.IsLetterboxActive;
        Own(EventManager.Instance.AddHandler<Scenario.Changed>(change => IsCovered = change.scenario.IsActive));
    }
}
