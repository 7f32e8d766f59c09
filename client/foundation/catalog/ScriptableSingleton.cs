namespace Corvane;

/// <summary>Data of the game that exists once. It is loaded at the start, and found by the name of its class.</summary>
public abstract class ScriptableSingleton : DataAsset
{
    protected const string Folder = "Singletons/";

    /// <summary>Loads all of them, so that everybody finds them at once.</summary>
    public static Task LoadAllAsync() => Catalog.catalog.LoadAllInFolder<ScriptableSingleton>(Folder);
}

/// <inheritdoc/>
/// <typeparam name="T">The class itself.</typeparam>
public abstract class ScriptableSingleton<T> : ScriptableSingleton where T : ScriptableSingleton<T>
{
    static T? s_instance;

    /// <summary>Null before it is loaded.</summary>
    public static T? instance => s_instance.Alive() ?? (s_instance = Catalog.Load<T>(Folder + typeof(T).Name));
}
