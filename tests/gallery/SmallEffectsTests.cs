/*
 * Opens the page of small effects and checks that a button brings back the heart and that a slider
 * moves an edge on the house. The controls are looked up in the page's scene, but the effects
 * through Find in all loaded scenes.
 */
using Engine.Testing;

namespace Corvane.Gallery.Tests;

public sealed class SmallEffectsTests
{
    [Fact]
    public void EffectsReactToTheirButtonsAndSliders()
    {
        using var app = TestApp.Start(new() { WindowSize = new(960, 1400), TemplateAssemblies = Content.Templates });
        app.Await(Content.LoadAsync());
        var page = app.Await(App.Scenes.LoadAsync("Gallery/Land/Small effects"));
        var heart = Find<SpriteRenderer>(picture => picture.Sprite?.Name == "fx-heart").Object;
        // The heart must have disappeared by itself first, so that the click is what shows it
        // again.
        app.Advance(2);
        Assert.False(heart.Active);
        app.Click(page.All<BlockButton>().ToArray().First(button => button.Text == "Show").Rect);
        Assert.True(heart.Active);

        var house = Find<MeshRenderer>(part => part.Values.TryGet("_PlanePoint", out Vector4 _));
        var slider = page.All<Label>().ToArray().First(label => label.Text == "progress").Object.Parent!.Rect;
        float before = HeightOfEdge();
        app.Drag(3, slider.ScreenAt(.4f, .3f), slider.ScreenAt(.9f, .3f));
        // The drag ends at 2.25 times the fraction of the width where it began (.9 / .4), within
        // the accepted factors.
        Assert.InRange(HeightOfEdge(), 2 * before, 3 * before);

        float HeightOfEdge() => house.Values.TryGet("_PlanePoint", out Vector4 point) ? point.Y : 0;
    }

    /// <summary>Returns the first matching component of all scenes, because each effect has its own scene.</summary>
    static T Find<T>(Func<T, bool> filter) where T : Component =>
        App.Scenes.Loaded.ToArray().SelectMany(scene => scene.All<T>(inactive: true).ToArray()).First(filter);
}
