using System.Reflection;
using Engine.Testing;

namespace Corvane.Gallery.Tests;

public sealed class PageTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { WindowSize = new(1920, 1080), TemplateAssemblies = Content.Templates });

    public void Dispose() => _app.Dispose();

    public static TheoryData<string> Pages => [.. typeof(Page).Assembly.GetTypes()
        .SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic).Prepend<MemberInfo>(type))
        .Select(member => member.GetCustomAttribute<TemplateAttribute>(inherit: false)?.Name)
        .OfType<string>().Where(name => name.StartsWith("Gallery/", StringComparison.Ordinal)).Order(StringComparer.Ordinal)];

    /// <summary>Saves a picture of each page for people; an error in the log fails the test.</summary>
    [Theory]
    [MemberData(nameof(Pages))]
    public void Opens(string page)
    {
        _app.Await(Content.LoadAsync());
        _app.Await(App.Scenes.LoadAsync(page));
        _app.Frames(3);
        string name = page["Gallery/".Length..].Replace(": ", "-").Replace('/', '-');
        _app.Save(_app.Screenshot(), name);
        if (App.Scenes.Loaded.Any(scene => scene.Roots.Any(root => root.Get<GamePage>() != null)))
            SaveInEachLanguage(name);
    }

    /// <summary>Words of other languages are longer, and small windows draw small letters. The pictures are as high as their page.</summary>
    void SaveInEachLanguage(string name)
    {
        foreach (int width in new[] { 2560, 1280 })
            // The first one comes back last, for the tests after this.
            foreach (var locale in SampleGame.Locales.Reverse())
            {
                Locale.SetLocale(locale);
                _app.Resize(width, width * 9 / 16);
                _app.Frames(2);
                float height = App.Scenes.Loaded.SelectMany(scene => scene.Roots).Max(root => root.GetBelow<ScrollView>()?.Content?.Size.Y ?? 0);
                _app.Resize(width, Math.Max(width * 9 / 16, (int)(height * width / 1920)));
                _app.Frames(3);
                _app.Save(_app.Screenshot(), $"{name} {locale.isoCode2Chars} {width}");
            }
    }
}
