namespace Engine;

/// <summary>Draws whole textures into render targets: copies, effects and blurred pictures.</summary>
sealed class PicturePainter(GpuDevice device, Graphics graphics, ViewBuffer viewValues, TargetPool pool) : IDisposable
{
    static readonly Material
        AsIs = new(Shader.BuiltIn("Copy")) { Name = "Copy" },
        Shrink = new(Shader.BuiltIn("Shrink")) { Name = "Shrink" },
        Enlarge = new(Shader.BuiltIn("Enlarge")) { Name = "Enlarge" };

    readonly DrawList _list = new(device, graphics.Globals);

    public void Copy(Texture source, RenderTarget destination, Material? material = null)
    {
        if (!destination.IsUsable())
            return;
        destination.UsePlain(device);
        Copy(source, destination.Size, material);
    }

    /// <summary>Draws a texture over the whole current target.</summary>
    /// <param name="source">The texture.</param>
    /// <param name="size">The size of the target in pixels.</param>
    /// <param name="material">The material that draws the texture, or null for a plain copy.</param>
    public void Copy(Texture source, (int Width, int Height) size, Material? material = null)
    {
        material ??= AsIs;
        if (!source.IsUsable() || !material.IsUsable())
            return;
        _list.Clear();
        _list.Variant = graphics.DetailVariant;
        _list.Add(new() { Material = material, Texture = source, Instance = new(Matrix4x4.Identity) },
            [Corner(0, 0), Corner(0, 1), Corner(1, 1), Corner(0, 0), Corner(1, 1), Corner(1, 0)]);
        viewValues.Set(new(Matrix4x4.Identity, Matrix4x4.Identity, size), graphics.Sun, Matrix4x4.Identity, App.Clock.Now);
        _list.Draw();

        static CanvasVertex Corner(float x, float y) => new(new(2 * x - 1, 2 * y - 1, 0), new(x, y), uint.MaxValue);
    }

    /// <summary>Runs an effect that changes a picture. The effect reads a temporary copy, because a shader can't read the picture that it draws into.</summary>
    public void Apply(Action<RenderTarget, RenderTarget> effect, RenderTarget picture)
    {
        using var before = pool.Borrow(picture.Width, picture.Height, picture.Format);
        picture.CopyTo(before, device);
        Guard.Run(static call => call.effect(call.before, call.picture), (effect, before, picture));
    }

    /// <summary>Returns a copy of a picture. The caller must dispose it.</summary>
    public RenderTarget Duplicate(RenderTarget source)
    {
        var copy = CreateCopy(source.Size);
        Copy(source, copy);
        return copy;
    }

    /// <summary>Returns a blurred copy of a picture. It has half the size, which costs less and looks the same. The caller must dispose it.</summary>
    /// <param name="source">The picture, which isn't changed.</param>
    /// <param name="amount">The strength of the blur, above 0 and up to 1.</param>
    public RenderTarget Blur(RenderTarget source, float amount)
    {
        var copy = CreateCopy(Half(source.Size));
        Copy(source, copy, Shrink);
        BlurInside(copy, (int)MathF.Round(amount * 4));
        return copy;
    }

    public void Dispose() => _list.Dispose();

    void BlurInside(RenderTarget picture, int steps)
    {
        if (steps == 0)
            return;
        var (width, height) = Half(picture.Size);
        using var smaller = pool.Borrow(width, height, TargetFormat.Color);
        Copy(picture, smaller, Shrink);
        BlurInside(smaller, steps - 1);
        Copy(smaller, picture, Enlarge);
    }

    static RenderTarget CreateCopy((int Width, int Height) size) => new(size.Width, size.Height, TargetFormat.Color) { Name = "Captured frame" };

    static (int Width, int Height) Half((int Width, int Height) size) =>
        (Math.Max(1, size.Width / 2), Math.Max(1, size.Height / 2));
}
