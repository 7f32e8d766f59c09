using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The draw calls of one view, in their order. Successive items share a call if <see cref="DrawItem.JoinsWith"/> allows it.</summary>
sealed class DrawList : IDisposable
{
    readonly GpuDevice _device;
    readonly ShaderValues _globals;
    readonly List<DrawCommand> _commands = [];
    readonly List<CanvasSettings> _canvasSettings = [];

    /// <summary>The transformations and colours of all items. Shaders read them through <see cref="_instanceTexture"/>.</summary>
    readonly StreamBuffer<Instance> _instances;
    readonly GpuObject _instanceTexture;

    /// <summary>The vertices of the flat items, which are drawn through <see cref="_flat"/>. Meshes have their own vertices.</summary>
    readonly StreamBuffer<CanvasVertex> _vertices;
    readonly FlatVertexArray _flat;

    /// <summary>Whether the next item clears the depth buffer.</summary>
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

    /// <summary>Stores the settings for items on a canvas. Returns their index for the methods that add these items.</summary>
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
        if (item.Mesh != null)
            AddMesh(item, settingsIndex);
        else
            AddFlat(item, flat, settingsIndex);
    }

    /// <summary>Adds a flat item whose triangles are already on the GPU. It always gets its own draw call.</summary>
    /// <param name="item">The item.</param>
    /// <param name="vertices">The vertices on the GPU.</param>
    /// <param name="first">The index of the item's first vertex.</param>
    /// <param name="count">The number of the item's vertices.</param>
    /// <param name="settingsIndex">The index of the canvas settings from <see cref="AddCanvasSettings"/>.</param>
    public void AddUploaded(in DrawItem item, FlatVertexArray vertices, int first, int count, int settingsIndex) =>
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

    ref DrawCommand LastCommand => ref CollectionsMarshal.AsSpan(_commands)[^1];

    void AddMesh(in DrawItem item, int settingsIndex)
    {
        if (!JoinsLastCommand(item, flat: null, settingsIndex))
        {
            AddCommand(new() { Item = item, SettingsIndex = settingsIndex });
            return;
        }
        // The same mesh is drawn once more, with the next instance.
        _instances.Add(item.Instance);
        LastCommand.InstanceCount++;
    }

    void AddFlat(in DrawItem item, ReadOnlySpan<CanvasVertex> vertices, int settingsIndex)
    {
        // Joined items use the instance of the first one: the vertices are already in world space, and the colours are the same.
        if (JoinsLastCommand(item, _flat, settingsIndex))
            LastCommand.VertexCount += vertices.Length;
        else
            AddCommand(new() { Item = item, Flat = _flat, FirstVertex = _vertices.Count, VertexCount = vertices.Length, SettingsIndex = settingsIndex });
        _vertices.Add(vertices);
    }

    /// <summary>Returns whether the last draw call can include another item.</summary>
    bool JoinsLastCommand(in DrawItem item, FlatVertexArray? flat, int settingsIndex)
    {
        if (_clearsDepth || _commands.Count == 0)
            return false;
        ref readonly var last = ref LastCommand;
        return last.SettingsIndex == settingsIndex && last.Flat == flat && last.Item.JoinsWith(item);
    }

    /// <summary>Adds a draw call for one item. Sets the command's instance and whether it clears the depth buffer.</summary>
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
        var shader = OnlyShader ?? item.Material.Shader;
        if (!TryUseProgram(shader, command))
            return;
        _device.UseState(StateFor(shader, command.IsOnCanvas), item.IsMirrored);
        _device.UseColorMask(!item.OnlyDepth);
        if (command.Flat != null)
            command.Flat.Draw(command.FirstVertex, command.VertexCount);
        else
            item.Mesh!.Prepare(_device)?.Draw(item.Submesh, command.InstanceCount);
    }

    /// <summary>Selects the shader's program for a draw call and sets its values.</summary>
    /// <returns>False if the program can't be compiled. The log then gives the reason.</returns>
    bool TryUseProgram(Shader shader, in DrawCommand command)
    {
        ref readonly var item = ref command.Item;
        var values = new ShaderValueChain(item.SlotValues, item.OwnValues, item.GroupValues, item.Material.Values, _globals);
        var variant = command.IsOnCanvas ? Variant | ShaderVariant.OnCanvas : Variant;
        if (shader.Program(_device, item.Material, values, variant) is not { } program)
            return false;
        program.Use();
        program.SetFirstInstance(command.FirstInstance);
        program.SetValues(values, item.Texture);
        if (command.IsOnCanvas)
            program.SetCanvas(CollectionsMarshal.AsSpan(_canvasSettings)[command.SettingsIndex]);
        return true;
    }

    /// <summary>Returns how to blend and how to use the depth buffer.</summary>
    DrawState StateFor(Shader shader, bool isOnCanvas)
    {
        var state = shader.State;
        // Masks and canvas groups can make any item transparent, even one with a solid material.
        if (isOnCanvas && state.Blend == Blend.None)
            state = state with { Blend = Blend.Alpha };
        // Shadow maps store only the depth, so transparent items must write theirs, too.
        return (Variant & ShaderVariant.ShapeOnly) != 0 ? state with { Blend = Blend.None, WritesDepth = true } : state;
    }
}
