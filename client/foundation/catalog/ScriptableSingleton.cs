namespace Corvane;

/// <summary>Game data of which there is exactly one instance. It is loaded when the game starts, and found by the name of its class.</summary>
public abstract class ScriptableSingleton : DataAsset
{
    protected const string Folder = "Singletons/";

    /// <summary>Loads all singletons, so that their <c>instance</c> properties return them without waiting.</summary>
    public static Task LoadAllAsync() => Catalog.catalog.LoadAllInFolder<ScriptableSingleton>(Folder);
}

/// <inheritdoc/>
/// <typeparam name="T">The derived class itself.</typeparam>
public abstract class ScriptableSingleton<T> : ScriptableSingleton where T : ScriptableSingleton<T>
{
    /// <summary>The only instance, or null if its bundle can't be opened immediately.</summary>
    public static T? instance => field.Alive() ?? (field = Catalog.Load<T>(Folder + typeof(T).Name));
}
