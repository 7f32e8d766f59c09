namespace Corvane;

/// <summary>A component of which one lives at a time. A new one takes the place of the old, also before that is gone.</summary>
/// <typeparam name="T">The class itself.</typeparam>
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
