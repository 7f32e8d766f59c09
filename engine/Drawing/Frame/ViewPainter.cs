using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws one view after another, such as what a camera sees or the canvases on the screen.</summary>
/// <remarks>For each view, the caller fills the <see cref="Queue"/>, selects the target with <see cref="Use"/>, and calls <see cref="Draw"/>.</remarks>
sealed class ViewPainter : IDisposable
{
    readonly Graphics _graphics;
    readonly DrawList _list;
    readonly ViewBuffer _viewValues;
    readonly MaskPainter _masks;
    readonly ModelPainter _models;
    readonly CanvasPainter _canvases;

    public ViewPainter(Graphics graphics, GL gl)
    {
        _graphics = graphics;
        Device = new(gl);
        var globals = graphics.Globals;
        Queue = new(globals);
        _list = new(Device, globals);
        _viewValues = new(Device);
        Shadows = new(Device, globals, _viewValues);
        _masks = new(Device, globals, Pool);
        _models = new(Device, globals, Pool, _list);
        _canvases = new(Device, _list, _masks, _models);
        Pictures = new(Device, graphics, _viewValues, Pool);
    }

    public GpuDevice Device { get; }
    public TargetPool Pool { get; } = new();
    public PicturePainter Pictures { get; }
    public ShadowMap Shadows { get; }

    /// <summary>The current view with everything that it shows.</summary>
    public DrawQueue Queue { get; }

    /// <summary>Gives all shaders the values of a view, such as its camera position.</summary>
    public void SetView(in View view) => _viewValues.Set(view, _graphics.Sun, Shadows.FromWorld, App.Clock.Now);

    /// <summary>Makes the following draws go into a target.</summary>
    /// <param name="target">The render target.</param>
    /// <param name="keepsPicture">Whether the target's current picture is still needed. If not, the caller must clear the target.</param>
    /// <param name="isSmooth">Whether the draws get antialiasing.</param>
    public void Use(RenderTarget target, bool keepsPicture, bool isSmooth)
    {
        if (isSmooth)
            target.UseSmooth(Device, keepsPicture ? Pictures : null);
        else
            target.UsePlain(Device);
    }

    /// <summary>Draws everything in the <see cref="Queue"/>.</summary>
    /// <param name="target">The render target from the call of <see cref="Use"/>. Canvases can change the selection, so this method selects it again.</param>
    /// <param name="isSmooth">The same value as in the call of <see cref="Use"/>.</param>
    /// <param name="variant">What the shaders must do in addition, such as showing shadows.</param>
    /// <param name="onlyShader">A shader that replaces those of all materials, or null.</param>
    /// <param name="smoothsModels">Whether to draw the models on canvases with antialiasing, although the rest has none.</param>
    public void Draw(RenderTarget target, bool isSmooth, ShaderVariant variant = 0, Shader? onlyShader = null, bool smoothsModels = false)
    {
        SetView(Queue.View);
        _list.OnlyShader = onlyShader;
        _list.Variant = variant | _graphics.DetailVariant;
        _list.Clear();
        foreach (int index in Queue.Sort())
        {
            if (Queue[index].Canvas is { } canvas)
                _canvases.Add(canvas, Queue.View, smoothsModels);
            else
                _list.Add(Queue[index], Queue.FlatVertices(Queue[index]));
        }
        // Adding the canvases may have drawn masks and models into other targets, so the view's target must be selected again.
        Use(target, keepsPicture: true, isSmooth);
        // Without ShaderVariant.Shadows, shaders ignore the shadow map, which may then be that of another view.
        Shadows.Use();
        _list.Draw();
        // The next view can use the borrowed targets of masks and models again.
        _masks.Release();
        _models.Release();
    }

    public void Dispose()
    {
        Pictures.Dispose();
        Shadows.Dispose();
        _masks.Dispose();
        _models.Dispose();
        _list.Dispose();
        _viewValues.Dispose();
        Pool.Dispose();
        // The calls above only mark GPU objects for deletion.
        Device.DeleteFreed();
        Device.Close();
    }
}
