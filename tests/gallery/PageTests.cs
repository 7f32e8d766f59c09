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

    /// <summary>Saves a picture of each page for developers. An error in the log makes the test fail.</summary>
    [Theory]
    [MemberData(nameof(Pages))]
    public void GalleryPageOpensWithoutErrors(string page)
    {
        var scene = _app.Await(App.Scenes.LoadAsync(page));
        try
        {
            string name = page["Gallery/".Length..].Replace(": ", "-").Replace('/', '-');
            if (scene.Get<GamePage>() != null)
                SaveInEachLanguage(scene, name);
            else
                Save(scene, name);
        }
        finally
        {
            _app.Await(scene.UnloadAsync());
        }
    }

    /// <summary>Saves a picture in each language, because texts are longer in some of them.</summary>
    void SaveInEachLanguage(Scene scene, string name)
    {
        // The first language is set last, so that it applies to the pages after this one.
        foreach (var locale in SampleGame.Locales.Reverse())
        {
            Locale.SetLocale(locale);
            Save(scene, $"{name} {locale.isoCode2Chars}");
        }
    }

    /// <summary>Saves a picture of the whole page, including the part for which players would have to scroll.</summary>
    void Save(Scene scene, string name)
    {
        _app.Frames();
        float height = scene.Roots.Max(root => root.GetBelow<ScrollView>()?.Content?.Size.Y ?? 0);
        _app.Resize(OpenGallery.Width, (int)MathF.Max(OpenGallery.Height, height * OpenGallery.Width / 1920));
        // Assets and icons that are loaded or rendered for the page are visible from the third frame on.
        _app.Frames(2);
        _app.Save(_app.Screenshot(), name);
        _app.Resize(OpenGallery.Width, OpenGallery.Height);
    }
}
