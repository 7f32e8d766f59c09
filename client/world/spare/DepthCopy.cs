namespace Corvane.World;

/// <summary>Copies the depth buffer of the camera on this object to a texture, so that shaders can read how far away everything is.</summary>
public sealed class DepthCopy : Component
{
    static readonly ShaderValueName CameraDepthTexture = "_CameraDepthTexture";

    static readonly Shader Copy = new("Depth copy", """
        #pragma depth off
        #pragma cull off
        uniform sampler2D _MainTex;

        vec4 Paint(Point p)
        {
            return vec4(texture(_MainTex, p.uv0.xy).rrr, 1.0);
        }
        """);

    static readonly Shader Mist = new("Mist", """
        #pragma blend alpha
        #pragma depth off
        uniform sampler2D _CameraDepthTexture;
        uniform vec2 _Reach;    // the depths at which the mist begins and at which it is opaque

        vec4 Paint(Point p)
        {
            float depth = texture(_CameraDepthTexture, gl_FragCoord.xy * ViewSize.zw).r;
            return p.color * smoothstep(_Reach.x, _Reach.y, depth);
        }
        """);

    static readonly Material BlitMaterial = new(Copy) { Name = "Depth copy" };

    /// <summary>Creates a material that draws mist over distant objects. The caller must dispose it.</summary>
    /// <remarks><c>_Reach</c> sets the depths at which the mist begins and at which it is opaque, from 0 at the camera to 1.</remarks>
    public static Material CreateMist() => new(Mist) { Name = "Mist" };

    Camera? _camera;
    RenderTarget? _depth;

    protected override void OnEnable()
    {
        _camera = Object.Get<Camera>();
        _camera?.Effect += Draw;
    }

    protected override void OnDisable()
    {
        _camera.Alive()?.Effect -= Draw;
        App.Graphics.Globals.Remove(CameraDepthTexture);
        Utils.Take(ref _depth)?.Dispose();
    }

    /// <summary>Copies the depth. The picture itself isn't changed.</summary>
    void Draw(RenderTarget source, RenderTarget destination)
    {
        if (source.Depth is not { } depth)
            return;
        if (_depth == null || (_depth.Width, _depth.Height) != (source.Width, source.Height))
        {
            _depth?.Dispose();
            _depth = new(source.Width, source.Height, TargetFormat.Float) { Name = "Depth" };
            App.Graphics.Globals.Set(CameraDepthTexture, _depth);
        }
        App.Graphics.Copy(depth, _depth, BlitMaterial);
    }
}
