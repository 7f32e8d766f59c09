namespace Engine;

public static class DestroyableExtensions
{
    /// <summary>Returns the object, or null if it is destroyed. For references that can outlive their object: <c>_tooltip.Alive()?.Close()</c>.</summary>
    public static T? Alive<T>(this T? thing) where T : class => thing is IDestroyable { IsDestroyed: true } ? null : thing;

    /// <summary>Destroys the whole object to which a component belongs. Does nothing if the component is null or already destroyed.</summary>
    public static void DestroyObject(this Component? component) => component.Alive()?.Object.Destroy();

    /// <summary>Destroys a component, but not its object. Does nothing if the component is null or already destroyed.</summary>
    public static void DestroyComponent(this Component? component) => component.Alive()?.DestroyAlone();
}
