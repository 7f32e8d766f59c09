namespace Engine;

public static class EditableExtensions
{
    /// <summary>Changes values of a component as a designer does. While its scene is edited, the component then looks at them.</summary>
    public static void Edit<T>(this T component, Action<T> change) where T : Component, IEditable
    {
        change(component);
        if (component.Object.Scene is { IsPlaying: false })
            component.DoValidate();
    }
}
