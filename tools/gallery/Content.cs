using System.Reflection;

namespace Corvane.Gallery;

/// <summary>The assets that all pages need.</summary>
public static class Content
{
    /// <summary>The assemblies in which to search for templates: the gallery with its pages, and the game with its parts.</summary>
    public static IReadOnlyList<Assembly> Templates => [typeof(Page).Assembly, typeof(Initialization).Assembly];

    /// <summary>Loads everything that all pages need.</summary>
    public static Task LoadAsync()
    {
        Bundler.ServeAssetStore();
        return Task.WhenAll(Bundler.Initialize(), Fonts.LoadAsync(), Icons.LoadAsync());
    }
}
