using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The draw calls of one view, in their order. Successive items share a call if <see cref="DrawItem.JoinsWith"/> allows it.</summary>
sealed class DrawList : IDisposable
{
    readonly GpuDevice _device;
    readonly ShaderValues _globals;
    readonly StreamBuffer<Instance> _instances;
    readonly StreamBuffer<CanvasVertex> _vertices;
    readonly FlatVertexArray _flat;
    readonly GpuObject _instanceTexture;
    readonly List<DrawCommand> _commands = [];
    readonly List<CanvasSettings> _canvasSettings = [];
    bool _clearsDepth;

    public DrawList(GpuDevice device, ShaderValues globals)
    {
        _device = device;
        _globals = globals;
        _instances = new(device, BufferTargetARB.TextureBuffer);
        _vertices = new(device, BufferTargetARB.ArrayBuffer);
        _flat = new(device, _vertices.Buffer);
        _instanceTexture = new(device, GpuKind.Texture);
        device.UseTexture(TextureUnits.Instances, _instanceTexture.Id, TextureTarget.TextureBuffer);
        device.Gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32ui, _instances.Buffer.Id);
    }

    /// <summary>A shader that replaces those of all materials, or null.</summary>
    public Shader? OnlyShader { get; set; }

    /// <summary>What all shaders must do in addition, such as showing shadows, or leave out, such as colours if only shapes are needed.</summary>
    public ShaderVariant Variant { get; set; }

    public void Clear()
    {
        _instances.Clear();
        _vertices.Clear();
        _commands.Clear();
        _canvasSettings.Clear();
        _clearsDepth = false;
    }

    /// <summary>Stores the settings for items on a canvas. Returns their index for <see cref="Add(in DrawItem, ReadOnlySpan{CanvasVertex}, int)"/>.</summary>
    public int AddCanvasSettings(in CanvasSettings settings)
    {
        if (_canvasSettings.Count == 0 || _canvasSettings[^1] != settings)
            _canvasSettings.Add(settings);
        return _canvasSettings.Count - 1;
    }

    /// <summary>Makes the next item clear the depth buffer first, so that it covers everything before it.</summary>
    public void ClearDepth() => _clearsDepth = true;

    /// <summary>Adds an item. If possible, it is drawn in one call with the item before it.</summary>
    /// <param name="item">A mesh, or a flat object such as a sprite.</param>
    /// <param name="flat">The vertices of the flat object. Empty for a mesh.</param>
    /// <param name="settingsIndex">The index of the canvas settings from <see cref="AddCanvasSettings"/>, or -1 if the item isn't on a canvas.</param>
    public void Add(in DrawItem item, ReadOnlySpan<CanvasVertex> flat, int settingsIndex = -1)
    {
        // Meshes have their own vertices.
        var flatArray = item.Mesh == null ? _flat : null;
        if (TryJoin(item, flatArray, flat, settingsIndex))
            return;
        AddCommand(new() { Item = item, Flat = flatArray, FirstVertex = _vertices.Count, VertexCount = flat.Length, SettingsIndex = settingsIndex });
        _vertices.Add(flat);
    }

    /// <summary>Adds triangles that are already on the GPU.</summary>
    public void Add(in DrawItem item, FlatVertexArray vertices, int first, int count, int settingsIndex) =>
        AddCommand(new() { Item = item, Flat = vertices, FirstVertex = first, VertexCount = count, SettingsIndex = settingsIndex });

    public void Draw()
    {
        _instances.Upload();
        if (_vertices.Count > 0)
            _vertices.Upload();
        _device.UseTexture(TextureUnits.Instances, _instanceTexture.Id, TextureTarget.TextureBuffer);
        foreach (ref readonly var command in CollectionsMarshal.AsSpan(_commands))
            Execute(command);
    }

    public void Dispose()
    {
        _instances.Dispose();
        _vertices.Dispose();
        _flat.Dispose();
        _instanceTexture.Dispose();
    }

    /// <summary>Makes the last draw call include another item. Returns false if the item needs its own call.</summary>
    bool TryJoin(in DrawItem item, FlatVertexArray? flatArray, ReadOnlySpan<CanvasVertex> flat, int settingsIndex)
    {
        if (_clearsDepth || _commands.Count == 0)
            return false;
        ref var last = ref CollectionsMarshal.AsSpan(_commands)[^1];
        if (last.SettingsIndex != settingsIndex || last.Flat != flatArray || !last.Item.JoinsWith(item))
            return false;
        if (item.Mesh != null)
        {
            _instances.Add(item.Instance);
            last.InstanceCount++;
        }
        else
        {
            // Uses the instance of the first item: the vertices are already in world space, and the colours are the same.
            _vertices.Add(flat);
            last.VertexCount += flat.Length;
        }
        return true;
    }

    void AddCommand(DrawCommand command)
    {
        command.FirstInstance = _instances.Count;
        command.InstanceCount = 1;
        command.ClearsDepth = _clearsDepth;
        _clearsDepth = false;
        _instances.Add(command.Item.Instance);
        _commands.Add(command);
    }

    void Execute(in DrawCommand command)
    {
        ref readonly var item = ref command.Item;
        if (command.ClearsDepth)
            _device.Clear(null, depth: true);
        var values = new ShaderValueChain(item.SlotValues, item.OwnValues, item.GroupValues, item.Material.Values, _globals);
        var shader = OnlyShader ?? item.Material.Shader;
        bool isOnCanvas = command.SettingsIndex >= 0;
        if (shader.Program(_device, item.Material, values, isOnCanvas ? Variant | ShaderVariant.OnCanvas : Variant) is not { } program)
            return; // The program can't be compiled. The log gives the reason.
        program.Use();
        program.SetFirstInstance(command.FirstInstance);
        program.SetValues(values, item.Texture);
        if (isOnCanvas)
            program.SetCanvas(CollectionsMarshal.AsSpan(_canvasSettings)[command.SettingsIndex]);
        _device.UseState(StateFor(shader, isOnCanvas), item.IsMirrored);
        _device.UseColorMask(!item.OnlyDepth);
        if (command.Flat != null)
            command.Flat.Draw(command.FirstVertex, command.VertexCount);
        else
            item.Mesh!.Prepare(_device)?.Draw(item.Submesh, command.InstanceCount);
    }

    /// <summary>Returns how to blend and how to use the depth buffer.</summary>
    DrawState StateFor(Shader shader, bool isOnCanvas)
    {
        var state = shader.State;
        // Masks and canvas groups can make any item transparent, even one with a solid material.
        if (isOnCanvas && state.Blend == Blend.None)
            state = state with { Blend = Blend.Alpha };
        return (Variant & ShaderVariant.ShapeOnly) != 0 ? state with { Blend = Blend.None, WritesDepth = true } : state;
    }
}
