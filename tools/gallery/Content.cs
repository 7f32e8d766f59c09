using System.Reflection;

namespace Corvane.Gallery;

/// <summary>The assets that all pages need.</summary>
public static class Content
{
    /// <summary>The assemblies in which the engine looks for templates (<see cref="TemplateAttribute"/>): the gallery and the game.</summary>
    public static IReadOnlyList<Assembly> Templates => [typeof(Page).Assembly, typeof(Initialization).Assembly];

    /// <summary>Loads everything that all pages need.</summary>
    public static Task LoadAsync()
    {
        Bundler.ServeAssetStore();
        return Task.WhenAll(Bundler.Initialize(), Fonts.LoadAsync(), Icons.LoadAsync());
    }
}
