using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A compiled variant of a <see cref="Shader"/>. Call <see cref="Use"/> before the methods that set values.</summary>
sealed unsafe class GpuProgram : IDisposable
{
    static readonly ShaderValueName MainTexture = "_MainTex";

    /// <summary>The program on the GPU. If the constructor throws, it is freed after garbage collection.</summary>
    readonly GpuObject _program;

    readonly GL _gl;
    readonly Uniform[] _values;
    readonly int _firstInstance, _canvasDepth, _screenToCanvas, _maskArea, _maskSoftness, _opacity;

    /// <summary>The current value of the shader's <c>FirstInstance</c>, which OpenGL initializes to 0.</summary>
    int _firstInstanceValue;

    /// <summary>A variable of the shader that gets its value from <see cref="ShaderValues"/>.</summary>
    struct Uniform
    {
        public ShaderValueName Name;
        public int Location, Count;
        public UniformType Type;

        /// <summary>The texture unit if the value is a texture, otherwise -1.</summary>
        public int Unit;

        /// <summary>The value that is set now, and the value from the shader's source, which applies if no other is given.</summary>
        public Vector4 Current, Default;
    }

    public GpuProgram(GpuDevice device, string vertexText, string fragmentText)
    {
        Device = device;
        _gl = device.Gl;
        _program = new(device, GpuKind.Program);
        Attach(ShaderType.VertexShader, vertexText);
        Attach(ShaderType.FragmentShader, fragmentText);
        _gl.LinkProgram(_program.Id);
        if (_gl.GetProgram(_program.Id, ProgramPropertyARB.LinkStatus) == 0)
            throw new ShaderException(_gl.GetProgramInfoLog(_program.Id));

        device.UseProgram(_program.Id);
        _gl.UniformBlockBinding(_program.Id, _gl.GetUniformBlockIndex(_program.Id, "View"), 0);
        SetUnit("Instances", TextureUnits.Instances);
        SetUnit("ShadowMap", TextureUnits.Shadows);
        SetUnit("MaskShape", TextureUnits.Mask);
        _firstInstance = Find("FirstInstance");
        _canvasDepth = Find("CanvasDepth");
        _screenToCanvas = Find("ScreenToCanvas");
        _maskArea = Find("MaskArea");
        _maskSoftness = Find("MaskSoftness");
        _opacity = Find("Opacity");
        _values = FindValues();
    }

    public GpuDevice Device { get; }

    public void Use() => Device.UseProgram(_program.Id);

    public void Dispose() => _program.Dispose();

    /// <summary>Sets the index of the first <see cref="Instance"/> for the next draw call.</summary>
    public void SetFirstInstance(int first)
    {
        if (_firstInstanceValue == first)
            return;
        _firstInstanceValue = first;
        _gl.Uniform1(_firstInstance, first);
    }

    /// <summary>Sets all values of the shader for the next draw call.</summary>
    /// <param name="chain">The sets in which the values are looked up.</param>
    /// <param name="picture">The texture that replaces the value <c>_MainTex</c>, or null.</param>
    public void SetValues(in ShaderValueChain chain, Texture? picture = null)
    {
        foreach (ref var uniform in _values.AsSpan())
        {
            bool found = chain.TryGet(uniform.Name, out var value);
            if (uniform.Unit >= 0)
                SetTexture(uniform, picture != null && uniform.Name == MainTexture ? picture : value.Texture);
            else if (value.Numbers != null)
                SetMany(uniform, value.Numbers);
            else
                SetOne(ref uniform, found ? value.Number : uniform.Default);
        }
    }

    public void SetCanvas(in CanvasSettings settings)
    {
        _gl.Uniform4(_canvasDepth, settings.Depth);
        var fromScreen = settings.FromScreen;
        _gl.UniformMatrix3(_screenToCanvas, 1, false, (float*)&fromScreen);
        _gl.Uniform4(_maskArea, new Vector4(settings.MaskMin, settings.MaskMax.X, settings.MaskMax.Y));
        _gl.Uniform2(_maskSoftness, settings.MaskSoftness, settings.MaskShape == null ? 0f : 1f);
        _gl.Uniform1(_opacity, settings.Opacity);
        if (settings.MaskShape is { } shape)
            Device.UseTexture(TextureUnits.Mask, shape.Prepare(Device));
    }

    void Attach(ShaderType type, string text)
    {
        uint shader = _gl.CreateShader(type);
        _gl.ShaderSource(shader, text);
        _gl.CompileShader(shader);
        bool isCompiled = _gl.GetShader(shader, ShaderParameterName.CompileStatus) != 0;
        string errors = isCompiled ? "" : _gl.GetShaderInfoLog(shader);
        _gl.AttachShader(_program.Id, shader);
        // OpenGL deletes the shader later, together with the program.
        _gl.DeleteShader(shader);
        if (!isCompiled)
            throw new ShaderException(errors);
    }

    int Find(string name) => _gl.GetUniformLocation(_program.Id, name);

    void SetUnit(string texture, int unit)
    {
        if (Find(texture) is >= 0 and var location)
            _gl.Uniform1(location, unit);
    }

    /// <summary>Returns all uniforms with an underscore in their name. All other uniforms belong to the engine.</summary>
    Uniform[] FindValues()
    {
        var found = new List<Uniform>();
        int units = 0;
        int count = _gl.GetProgram(_program.Id, ProgramPropertyARB.ActiveUniforms);
        for (uint i = 0; i < count; i++)
        {
            string name = _gl.GetActiveUniform(_program.Id, i, out int size, out var type);
            if (!name.Contains('_'))
                continue;
            var uniform = new Uniform { Name = name.Replace("[0]", ""), Location = Find(name), Type = type, Count = size, Unit = -1 };
            if (type == UniformType.Sampler2D)
            {
                if (units == TextureUnits.ForShaders)
                    throw new ShaderException($"The shader uses more than {TextureUnits.ForShaders} textures.");
                uniform.Unit = units++;
                _gl.Uniform1(uniform.Location, uniform.Unit);
            }
            else if (size == 1 && type != UniformType.FloatMat4)
            {
                _gl.GetUniform(_program.Id, uniform.Location, (float*)&uniform.Default);
                uniform.Current = uniform.Default;
            }
            found.Add(uniform);
        }
        return [.. found];
    }

    void SetTexture(in Uniform uniform, Texture? texture)
    {
        if (texture == null || !texture.IsUsable())
            texture = Bitmap.White;
        Device.UseTexture(uniform.Unit, texture.Prepare(Device));
    }

    /// <summary>Sets a number or a vector. Arrays and uniforms of other types keep their values.</summary>
    void SetOne(ref Uniform uniform, Vector4 value)
    {
        if (uniform.Current == value || uniform.Count > 1)
            return;
        uniform.Current = value;
        switch (uniform.Type)
        {
            case UniformType.Float: _gl.Uniform1(uniform.Location, value.X); break;
            case UniformType.FloatVec2: _gl.Uniform2(uniform.Location, value.X, value.Y); break;
            case UniformType.FloatVec3: _gl.Uniform3(uniform.Location, value.X, value.Y, value.Z); break;
            case UniformType.FloatVec4: _gl.Uniform4(uniform.Location, value); break;
            case UniformType.Int or UniformType.Bool: _gl.Uniform1(uniform.Location, (int)value.X); break;
        }
    }

    void SetMany(in Uniform uniform, Vector4[] numbers)
    {
        fixed (Vector4* first = numbers)
        {
            if (uniform.Type == UniformType.FloatMat4)
                _gl.UniformMatrix4(uniform.Location, 1, false, (float*)first);
            else if (uniform.Type == UniformType.FloatVec4)
                _gl.Uniform4(uniform.Location, (uint)Math.Min(numbers.Length, uniform.Count), (float*)first);
        }
    }
}
