using Silk.NET.OpenGL;

namespace Engine;

/// <summary>How far away each pixel is: 0 is near, 1 far.</summary>
/// <param name="width">In pixels.</param>
/// <param name="height">In pixels.</param>
/// <param name="picture">The target it belongs to.</param>
/// <param name="compares">Shaders give a depth and get how much of the place lies nearer: for shadows.</param>
sealed class DepthTexture(int width, int height, RenderTarget? picture = null, bool compares = false) : Texture(width, height)
{
    internal override uint Prepare(GpuDevice device)
    {
        picture?.Prepare(device);
        return base.Prepare(device);
    }

    private protected override unsafe void Fill(GL gl)
    {
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)Width, (uint)Height, 0, PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        var filter = compares ? TextureMinFilter.Linear : TextureMinFilter.Nearest;
        SetFilters(gl, filter, TextureWrapMode.ClampToEdge, compares ? TextureMagFilter.Linear : TextureMagFilter.Nearest);
        if (compares)
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)TextureCompareMode.CompareRefToTexture);
    }
}
