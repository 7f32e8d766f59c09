namespace Engine;

public static class DestroyableExtensions
{
    /// <summary>The thing itself, or null when it is null or destroyed. Read every reference through it that can outlive its object:
    /// <c>_tooltip.Alive()?.Close()</c>. Works on interfaces too.</summary>
    public static T? Alive<T>(this T? thing) where T : class => thing is IDestroyable { IsDestroyed: true } ? null : thing;

    /// <summary>Short for destroying the component's whole object.</summary>
    public static void DestroyObject(this Component? component) => component.Alive()?.Object.Destroy();

    /// <summary>Destroys only this component, at the end of the frame.</summary>
    public static void DestroyComponent(this Component? component) => component.Alive()?.DestroyAlone();
}
