using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The OpenGL context and its current state. Setting a state that is already set makes no OpenGL call. Only for the main thread.</summary>
/// <remarks>Other code must not change this state directly, because this class wouldn't notice.</remarks>
sealed unsafe class GpuDevice
{
    readonly ConcurrentQueue<GpuObject> _freed = new();
    readonly (TextureTarget Target, uint Id)[] _textures = new (TextureTarget, uint)[TextureUnits.Count];
    int _activeUnit;
    uint _program, _vertexArray, _framebuffer;
    RectI _viewport;
    RectI? _scissor;
    DrawState _state = DrawState.Solid;
    bool _mirrored, _drawsColor = true;

    public GpuDevice(GL gl)
    {
        Gl = gl;
        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.Enable(EnableCap.CullFace);
        // The world is left-handed, so front faces are clockwise.
        gl.FrontFace(FrontFaceDirection.CW);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        // Vertices without a colour are white.
        gl.VertexAttrib4(VertexSlots.Color, 1f, 1f, 1f, 1f);
    }

    public GL Gl { get; }

    /// <summary>The number of draw calls since the last <see cref="ResetCounts"/>.</summary>
    public int Draws { get; private set; }

    public int Triangles { get; private set; }

    public bool IsClosed { get; private set; }

    public void ResetCounts() => (Draws, Triangles) = (0, 0);

    public void UseProgram(uint program)
    {
        if (_program == program)
            return;
        _program = program;
        Gl.UseProgram(program);
    }

    public void UseVertexArray(uint vertexArray)
    {
        if (_vertexArray == vertexArray)
            return;
        _vertexArray = vertexArray;
        Gl.BindVertexArray(vertexArray);
    }

    public void UseTexture(int unit, uint texture, TextureTarget target = TextureTarget.Texture2D)
    {
        if (_textures[unit] == (target, texture))
            return;
        UseUnit(unit);
        _textures[unit] = (target, texture);
        Gl.BindTexture(target, texture);
    }

    /// <summary>Binds a texture in order to change it. The textures that are bound for drawing stay bound.</summary>
    public void EditTexture(uint texture, TextureTarget target = TextureTarget.Texture2D)
    {
        // Selects the unit first, because UseTexture does nothing if the texture is already bound to this unit. Another unit could then stay active.
        UseUnit(TextureUnits.Edit);
        UseTexture(TextureUnits.Edit, texture, target);
    }

    /// <summary>Makes the following draws fill the given framebuffer. 0 is the window.</summary>
    public void UseFramebuffer(uint framebuffer, int width, int height)
    {
        if (_framebuffer != framebuffer)
            Gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        _framebuffer = framebuffer;
        UseViewport(new(0, 0, width, height));
        UseScissor(null);
    }

    /// <summary>Sets the rectangle that the view fills, in framebuffer pixels. It may be larger than the framebuffer, which then shows a part.</summary>
    public void UseViewport(RectI area)
    {
        if (_viewport == area)
            return;
        _viewport = area;
        Gl.Viewport(area.X, area.Y, (uint)area.Width, (uint)area.Height);
    }

    /// <summary>Copies all pixels of a framebuffer into another one. If the sizes differ, the picture is scaled.</summary>
    public void CopyFramebuffer(uint from, (int Width, int Height) size, uint to, (int Width, int Height) newSize, ClearBufferMask what)
    {
        UseScissor(null);
        Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
        var filter = size == newSize ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear;
        Gl.BlitFramebuffer(0, 0, size.Width, size.Height, 0, 0, newSize.Width, newSize.Height, what, filter);
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, _framebuffer);
    }

    /// <summary>Limits the following draws to a rectangle, in pixels from the bottom left. Null removes the limit.</summary>
    public void UseScissor(RectI? area)
    {
        if (_scissor == area)
            return;
        if (area is not { } rect)
            Gl.Disable(EnableCap.ScissorTest);
        else
        {
            if (_scissor == null)
                Gl.Enable(EnableCap.ScissorTest);
            Gl.Scissor(rect.X, rect.Y, (uint)rect.Width, (uint)rect.Height);
        }
        _scissor = area;
    }

    public void Clear(Color? color, bool depth)
    {
        ClearBufferMask what = 0;
        if (color is { } c)
        {
            what |= ClearBufferMask.ColorBufferBit;
            UseColorMask(true);
            Gl.ClearColor(c.R * c.A, c.G * c.A, c.B * c.A, c.A);
        }
        if (depth)
        {
            what |= ClearBufferMask.DepthBufferBit;
            // OpenGL clears depths only while writing them is allowed.
            UseState(_state with { WritesDepth = true }, _mirrored);
        }
        if (what != 0)
            Gl.Clear(what);
    }

    /// <summary>Sets how the following triangles are drawn.</summary>
    /// <param name="state">The state that the shader needs.</param>
    /// <param name="mirrored">Whether the object is mirrored, so that the corners of its front faces run the other way round.</param>
    public void UseState(DrawState state, bool mirrored)
    {
        var old = _state;
        if (old.Blend != state.Blend)
            SetBlend(state.Blend);
        if (old.TestsDepth != state.TestsDepth)
            Gl.DepthFunc(state.TestsDepth ? DepthFunction.Lequal : DepthFunction.Always);
        if (old.WritesDepth != state.WritesDepth)
            Gl.DepthMask(state.WritesDepth);
        if (old.Cull != state.Cull)
            SetCull(state.Cull);
        if (_mirrored != mirrored)
            Gl.FrontFace(mirrored ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        (_state, _mirrored) = (state, mirrored);
    }

    /// <summary>Sets whether the following draws change colours. If not, they change only depths.</summary>
    public void UseColorMask(bool on)
    {
        if (_drawsColor == on)
            return;
        _drawsColor = on;
        Gl.ColorMask(on, on, on, on);
    }

    public void DrawMesh(int indexCount, DrawElementsType type, nint offset, int instances)
    {
        Gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)indexCount, type, (void*)offset, (uint)instances);
        Count(indexCount / 3 * instances);
    }

    public void DrawVertices(int first, int count)
    {
        Gl.DrawArrays(PrimitiveType.Triangles, first, (uint)count);
        Count(count / 3);
    }

    /// <summary>The number of textures, buffers and other objects that exist on the GPU.</summary>
    public int Objects { get; set; }

    /// <summary>Marks an object for deletion. It is deleted when the next frame begins. Callable from any thread.</summary>
    public void Free(GpuObject thing)
    {
        if (!IsClosed)
            _freed.Enqueue(thing);
    }

    public void DeleteFreed()
    {
        while (_freed.TryDequeue(out var thing))
        {
            thing.Delete(Gl);
            Objects--;
            Forget(thing);
        }
    }

    /// <summary>Marks the OpenGL context as closed. Closing it deletes all its objects, so they needn't be freed any more.</summary>
    public void Close() => IsClosed = true;

    void UseUnit(int unit)
    {
        if (_activeUnit != unit)
            Gl.ActiveTexture(TextureUnit.Texture0 + unit);
        _activeUnit = unit;
    }

    void Count(int triangles)
    {
        Draws++;
        Triangles += triangles;
    }

    /// <summary>Forgets that a deleted object was in use, because OpenGL reuses the ids of deleted objects for new ones.</summary>
    void Forget(GpuObject thing)
    {
        if (thing.Kind == GpuKind.VertexArray && _vertexArray == thing.Id)
            _vertexArray = 0;
        if (thing.Kind == GpuKind.Program && _program == thing.Id)
            _program = 0;
        if (thing.Kind == GpuKind.Framebuffer && _framebuffer == thing.Id)
            _framebuffer = 0;
        if (thing.Kind == GpuKind.Texture)
            foreach (ref var texture in _textures.AsSpan())
                if (texture.Id == thing.Id)
                    texture = default;
    }

    void SetBlend(Blend blend)
    {
        if (blend == Blend.None)
        {
            Gl.Disable(EnableCap.Blend);
            return;
        }
        Gl.Enable(EnableCap.Blend);
        // Shaders return colours that are already multiplied by their opacity, so blending must not multiply them by it again.
        if (blend == Blend.Multiply)
            Gl.BlendFunc(BlendingFactor.DstColor, BlendingFactor.OneMinusSrcAlpha);
        else
            Gl.BlendFunc(BlendingFactor.One, blend == Blend.Add ? BlendingFactor.One : BlendingFactor.OneMinusSrcAlpha);
    }

    void SetCull(Cull cull)
    {
        if (cull == Cull.None)
        {
            Gl.Disable(EnableCap.CullFace);
            return;
        }
        Gl.Enable(EnableCap.CullFace);
        Gl.CullFace(cull == Cull.Back ? TriangleFace.Back : TriangleFace.Front);
    }
}
