namespace Corvane.Gui;

/// <summary>Calls a method when its object is clicked. This includes clicks on descendants that don't handle clicks themselves.</summary>
public sealed class ClickHandler : UIComponent, IPointerClick
{
    /// <summary>The most recent click that any instance has received. Only valid during the callback.</summary>
    public static PointerEvent? current { get; private set; }

    /// <summary>The object whose <see cref="ClickHandler"/> was clicked last.</summary>
    public static SceneObject? currentTarget { get; private set; }

    public Action? callback { get; set; }

    public void OnPointerClick(PointerEvent e)
    {
        current = e;
        currentTarget = Object;
        callback?.Invoke();
    }
}
