/*
 * Loads a material from JSON and a shader from memory, and draws a square with it to prove that
 * shader, keyword and values all arrive.
 */
namespace Engine.Tests.Drawing;

public sealed class MaterialFileTests : IDisposable
{
    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void MaterialFileSetsShaderKeywordsAndValues()
    {
        var source = new MemorySource();
        source.Add("shaders/stripes.glsl", """
            #pragma keyword GREEN
            uniform vec2 _Blue;
            vec4 Paint(Point p)
            {
            #ifdef GREEN
                return vec4(p.color.r, 1.0, _Blue.y, 1.0);
            #else
                return vec4(0.0);
            #endif
            }
            """);
        // White needs all three parts: the keyword selects the first branch, _Color supplies red =
        // 1 and _Blue.y supplies blue = 1. Green is constant there. Without the keyword the result
        // would be zero.
        source.Add("roads/main.material.json",
            """{ "shader": "shaders/stripes", "keywords": ["GREEN"], "values": { "_Color": "#FF0000", "_Blue": [0, 1] } }""");
        App.Assets.Mount(source);
        var square = _stage.Add(Stage.Square(), Stage.Red, default);
        square.Material = _stage.Await(App.Assets.LoadAsync<Material>("roads/main"));
        Assert.Equal(Color.White, _stage.At(0, 0));
    }
}
