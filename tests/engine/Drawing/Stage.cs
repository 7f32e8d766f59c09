using Engine.Testing;

namespace Engine.Tests.Drawing;

/// <summary>A test window of 80 x 60 pixels. Its camera shows one world unit as ten pixels, with the origin at the centre.</summary>
public sealed class Stage : IDisposable
{
    /// <summary>A shader that shows <c>_Color</c> unchanged, without any light.</summary>
    public static readonly Shader Plain = new("Plain", "vec4 Paint(Point p) { return p.color; }");

    public static readonly Color Red = new(1, 0, 0), Green = new(0, 1, 0), Blue = new(0, 0, 1);

    readonly TestApp _app = TestApp.Start(new() { WindowSize = new(80, 60) });

    public Stage()
    {
        Scene = App.Scenes.Create("Stage");
        Camera = Scene.Add(new Camera { Orthographic = true, Size = 3, Background = Color.Black, Object = { Position = new(0, 0, -10) } });
    }

    public Scene Scene { get; }
    public Camera Camera { get; }

    /// <summary>Returns a square in the xy plane whose front faces the camera.</summary>
    public static Mesh Square(float size = 1)
    {
        var mesh = new Mesh("Square");
        float half = size / 2;
        mesh.SetPositions([new(-half, -half, 0), new(-half, half, 0), new(half, half, 0), new(half, -half, 0)]);
        mesh.SetTriangles([0, 1, 2, 0, 2, 3]);
        return mesh;
    }

    public MeshRenderer Add(Mesh mesh, Color color, Vector3 position)
    {
        var material = new Material(Plain);
        material.Values.Set("_Color", color);
        return Scene.Add(new MeshRenderer { Mesh = mesh, Material = material, Object = { Position = position } });
    }

    public void Frames(int count = 1) => _app.Frames(count);

    public T Await<T>(Task<T> task) => _app.Await(task);

    public FrameCost LastFrame => _app.LastFrame;

    /// <summary>Returns the colour that the screen shows at a position in the world.</summary>
    public Color At(float x, float y) => Picture()[40 + (int)(x * 10), 30 + (int)(y * 10)];

    public Bitmap Picture() => _app.Screenshot();

    public void Dispose() => _app.Dispose();
}
