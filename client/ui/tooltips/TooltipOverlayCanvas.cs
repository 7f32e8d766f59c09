namespace Corvane.Gui;

/// <summary>A canvas for small components in front of all screens, such as the warning about a poor connection.</summary>
public sealed class TooltipOverlayCanvas : UIComponent
{
    readonly ConnectionWarning _connectionWarning = new();

    TooltipOverlayCanvas()
    {
        With = [KitCanvas.Create(CanvasOrder.Overlay)];
        Children = [_connectionWarning];
    }

    public static TooltipOverlayCanvas Instance => field.Alive() ?? (field = App.Scenes.Persistent.Add(new TooltipOverlayCanvas()));

    /// <summary>Whether the warning about a poor connection is visible or fading in. The canvas itself is always visible.</summary>
    public bool IsVisible => _connectionWarning.IsVisible;

    /// <summary>Returns a component on this canvas. It is created when it is first requested, and destroyed when the game restarts.</summary>
    public T GetPart<T>() where T : UIComponent, new()
    {
        if (Object.GetBelow<T>(inactive: true) is { } made)
            return made;
        var part = Object.AddChild(new T());
        GameRun.Current.Own(part.DestroyObject);
        return part;
    }

    public void ShowLowWifi() => _connectionWarning.IsVisible = true;

    public void HideLowWifi() => _connectionWarning.IsVisible = false;
}
