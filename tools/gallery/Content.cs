using System.Reflection;

namespace Corvane.Gallery;

public static class Content
{
    /// <summary>Where pages and parts of the game stand.</summary>
    public static IReadOnlyList<Assembly> Templates => [typeof(Page).Assembly, typeof(Initialization).Assembly];

    /// <summary>What all pages take for granted.</summary>
    public static Task LoadAsync()
    {
        Bundler.ServeAssetStore();
        return Task.WhenAll(Bundler.Initialize(), Fonts.LoadAsync(), Icons.LoadAsync());
    }
}
