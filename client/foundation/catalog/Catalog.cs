namespace Corvane;

/// <summary>Finds assets by the names that people gave them, such as <c>Singletons/SoundConfig</c>.</summary>
/// <remarks>Nobody else knows where the assets come from.</remarks>
public static class Catalog
{
    /// <summary>The asset, or none while it isn't loaded.</summary>
    /// <exception cref="KeyNotFoundException">Nothing has that name.</exception>
    public static T? Load<T>(string name) where T : Asset =>
        App.Assets.Find<T>(name) ?? (App.Assets.Has(name) ? null : throw new KeyNotFoundException($"Object with name '{name}' does not exist in catalog"));

    public static Task<T> LoadAsync<T>(string name) where T : Asset => App.Assets.LoadAsync<T>(name);
}
