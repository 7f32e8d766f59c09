using Corvane.Gui.World;
using Corvane.Kit;

namespace Corvane.World;

/// <summary>The sign over an entity where something waits for the player. A click on it is a tap on the entity.</summary>
public sealed class EntitySign(EntityBehaviour entity)
{
    Pin? _pin;
    string? _icon;
    bool _isCovered;

    /// <param name="icon">What waits; null takes the sign away.</param>
    /// <param name="height">In units of the world, above the entity's place.</param>
    public void Show(string? icon, float height = 0)
    {
        if (icon == _icon)
            return;
        _icon = icon;
        if (_pin.Alive() != null)
            TakeAway(_pin!);
        if (icon == null)
            return;
        _pin = entity.ui.AddUI(new Pin(icon) { Clicked = entity.Tap }, height);
        _pin.Pop();
        _pin.Bob();
        _pin.Object.Active = !_isCovered;
    }

    /// <summary>The tooltip stands in its place until it closes.</summary>
    public void GiveWayTo(EntityTooltipBase other)
    {
        Cover(true);
        other.OnClosed += () => Cover(false);
    }

    void Cover(bool isCovered)
    {
        _isCovered = isCovered;
        _pin.Alive()?.Object.Active = !isCovered;
    }

    /// <summary>In a method of its own: what the end of the movement holds would else be allocated by each call above.</summary>
    static void TakeAway(Pin pin) => pin.Object.ScaleTo(0, .12f, Ease.InQuad).InRealTime().OnEnd(_ => pin.DestroyObject());
}
