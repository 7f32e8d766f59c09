namespace Corvane.Gui;

/// <summary>Calls back when its object, or something below it that takes no clicks itself, is clicked.</summary>
public sealed class ClickHandler : UIComponent, IPointerClick
{
    /// <summary>The latest click that any handler got.</summary>
    public static PointerEvent? current { get; private set; }

    /// <summary>The object of that handler.</summary>
    public static SceneObject? currentTarget { get; private set; }

    public Action? callback { get; set; }

    public void OnPointerClick(PointerEvent e)
    {
        current = e;
        currentTarget = Object;
        callback?.Invoke();
    }
}
