using Corvane.Gui.World;

namespace Corvane.World;

/// <summary>A sign above an entity, which shows that something is waiting there for the player. A click on it taps the entity.</summary>
public sealed class EntitySign(EntityBehaviour entity)
{
    Pin? _pin;
    string? _icon;
    bool _isCovered;

    /// <summary>Shows an icon at a height above the entity, in world units. Null removes the sign.</summary>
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

    /// <summary>Hides the sign until a tooltip that appears in its place has closed.</summary>
    public void HideWhileOpen(EntityTooltipBase other)
    {
        Cover(true);
        other.OnClosed += () => Cover(false);
    }

    void Cover(bool isCovered)
    {
        _isCovered = isCovered;
        _pin.Alive()?.Object.Active = !isCovered;
    }

    /// <summary>Shrinks and destroys a sign. This is a separate method because its lambda would allocate memory in every call of <see cref="Show"/>.</summary>
    static void TakeAway(Pin pin) => pin.Object.ScaleTo(0, .12f, Ease.InQuad).InRealTime().OnEnd(_ => pin.DestroyObject());
}
