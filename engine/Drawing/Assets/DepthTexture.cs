using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A texture that holds the depth of each pixel, from 0 (near) to 1 (far).</summary>
/// <param name="width">The width in pixels.</param>
/// <param name="height">The height in pixels.</param>
/// <param name="picture">The render target whose depths the texture holds, or null.</param>
/// <param name="compares">Whether the texture is a shadow map. Shaders then read how much sunlight reaches a point, from 0 to 1, instead of a depth.</param>
sealed class DepthTexture(int width, int height, RenderTarget? picture = null, bool compares = false) : Texture(width, height)
{
    internal override uint Prepare(GpuDevice device)
    {
        picture?.Prepare(device);
        return base.Prepare(device);
    }

    private protected override unsafe void Fill(GL gl)
    {
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)Width, (uint)Height, 0,
            PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        var filter = compares ? TextureMinFilter.Linear : TextureMinFilter.Nearest;
        SetFilters(gl, filter, TextureWrapMode.ClampToEdge, compares ? TextureMagFilter.Linear : TextureMagFilter.Nearest);
        if (compares)
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)TextureCompareMode.CompareRefToTexture);
    }
}
