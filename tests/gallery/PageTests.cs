using System.Reflection;
using Engine.Testing;

namespace Corvane.Gallery.Tests;

public sealed class PageTests(OpenGallery gallery) : IClassFixture<OpenGallery>
{
    readonly TestApp _app = gallery.App;

    public static TheoryData<string> Pages => [.. typeof(Page).Assembly.GetTypes()
        .SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic).Prepend<MemberInfo>(type))
        .Select(member => member.GetCustomAttribute<TemplateAttribute>(inherit: false)?.Name)
        .OfType<string>().Where(name => name.StartsWith("Gallery/", StringComparison.Ordinal)).Order(StringComparer.Ordinal)];

    /// <summary>Saves a picture of each page for people; an error in the log fails the test.</summary>
    [Theory]
    [MemberData(nameof(Pages))]
    public void Opens(string page)
    {
        var scene = _app.Await(App.Scenes.LoadAsync(page));
        try
        {
            string name = page["Gallery/".Length..].Replace(": ", "-").Replace('/', '-');
            if (scene.Get<GamePage>() != null)
                SaveInEachLanguage(scene, name);
            else
                Save(name);
        }
        finally
        {
            _app.Await(scene.UnloadAsync());
        }
    }

    /// <summary>Words of other languages are longer. The pictures are as high as their page.</summary>
    void SaveInEachLanguage(Scene scene, string name)
    {
        var window = App.Window.Size;
        // The first one comes back last, for the pages after this.
        foreach (var locale in SampleGame.Locales.Reverse())
        {
            Locale.SetLocale(locale);
            _app.Frames();
            float height = scene.Roots.Max(root => root.GetBelow<ScrollView>()?.Content?.Size.Y ?? 0);
            _app.Resize((int)window.X, (int)MathF.Max(window.Y, height * window.X / 1920));
            Save($"{name} {locale.isoCode2Chars}");
        }
        _app.Resize((int)window.X, (int)window.Y);
    }

    void Save(string name)
    {
        // What is loaded or photographed for the page is there in its third frame.
        _app.Frames(2);
        _app.Save(_app.Screenshot(), name);
    }
}
