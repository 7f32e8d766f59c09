namespace Corvane;

/// <summary>A component with one current instance. A new instance replaces the old one, even if that isn't destroyed yet.</summary>
/// <typeparam name="T">The derived class itself.</typeparam>
public abstract class SingletonBehaviour<T> : Component where T : SingletonBehaviour<T>
{
    static T? s_instance;

    public static T? Instance => s_instance.Alive();

    protected override void OnCreate() => s_instance = (T)this;

    protected override void OnDestroy()
    {
        if (s_instance == this)
            s_instance = null;
    }
}
