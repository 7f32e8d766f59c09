/*
 * Checks which value reaches a shader when several places set it, and which variant its keywords
 * select. The tests read the colour at the centre of the stage, where each puts a square. Every
 * call of _stage.At takes a new screenshot, so a change to a value or keyword can be checked right
 * after it is made.
 */
namespace Engine.Tests.Drawing;

public sealed class ShaderValueTests : IDisposable
{
    static readonly Shader Asks = new("Asks", "uniform vec4 _Answer; vec4 Paint(Point p) { return vec4(_Answer.rgb, 1.0); }");

    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>Values can be set for the whole app, a material, a group, a renderer and a single slot of the renderer.</summary>
    /// <param name="name">Either a uniform of the shader (_Answer) or a value that is sent with each object (_Color).</param>
    [Theory]
    [InlineData("_Answer")]
    [InlineData("_Color")]
    public void ValueThatIsSetNearestToTheMeshIsUsed(string name)
    {
        var material = new Material(name == "_Answer" ? Asks : Stage.Plain);
        var renderer = new MeshRenderer { Mesh = Stage.Square(), Material = material };
        var group = _stage.Scene.Add(new RenderGroup { Children = [renderer] });

        // Both loops depend on this order. Each entry must override those before it, and the
        // globals are the last to fall back on.
        ShaderValues[] fromWeakest = [App.Graphics.Globals, material.Values, group.Values, renderer.Values, renderer.SlotValues(0)];
        for (int i = 0; i < fromWeakest.Length; i++)
        {
            // Blue tells which place won: 51 / 255 is .2, so index 3 gives .6. These steps are
            // whole bytes, which lets the colours be compared exactly.
            var color = new Color(0, 1, i * 51 / 255f);
            fromWeakest[i].Set(name, color);
            Assert.Equal(color, _stage.At(0, 0));
        }
        // Removing the strongest value must uncover the next one: without index 4, blue falls from
        // .8 to .6. Index 0 stays, as nothing weaker is set.
        for (int i = fromWeakest.Length - 1; i > 0; i--)
        {
            fromWeakest[i].Remove(name);
            Assert.Equal((i - 1) * 51 / 255f, _stage.At(0, 0).B);
        }
        App.Graphics.Globals.Remove(name);
    }

    [Fact]
    public void RendererCanIgnoreTheValuesOfItsGroup()
    {
        var renderer = _stage.Add(Stage.Square(), Stage.Red, default);
        var group = _stage.Scene.Add(new RenderGroup { Children = [renderer] });
        group.Values.Set("_Color", Stage.Green);
        Assert.Equal(Stage.Green, _stage.At(0, 0));
        renderer.IgnoresGroup = true;
        Assert.Equal(Stage.Red, _stage.At(0, 0));
    }

    [Fact]
    public void KeywordsSelectVariantsOfAShader()
    {
        var shader = new Shader("Switch", """
            #pragma keyword ON
            #pragma keyword SET when _Answer
            vec4 Paint(Point p)
            {
                vec3 color = vec3(0.0);
            #ifdef ON
                color.r = 1.0;
            #endif
            #ifdef SET
                color.g = 1.0;
            #endif
                return vec4(color, 1.0);
            }
            """);
        var renderer = _stage.Add(Stage.Square(), Stage.Blue, default);
        renderer.Material = new Material(shader);
        Assert.Equal(Color.Black, _stage.At(0, 0));
        renderer.Material.SetKeyword("ON", true);
        Assert.Equal(Stage.Red, _stage.At(0, 0));
        // This value is on the renderer, not the material, yet it must switch on SET. ON stays
        // set, so red and green add up to yellow.
        renderer.Values.Set("_Answer", 1);
        Assert.Equal(new Color(1, 1, 0), _stage.At(0, 0));
    }
}
