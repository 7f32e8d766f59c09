using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A set of named values for shaders. Later changes to the set affect everything that is drawn with it.</summary>
/// <remarks>If several sets contain the same name, the first set in this order takes effect: <see cref="Renderer.SlotValues"/>, <see cref="Renderer.Values"/>,
/// <see cref="RenderGroup.Values"/>, <see cref="Material.Values"/>, <see cref="Graphics.Globals"/>.</remarks>
public class ShaderValues
{
    /// <summary>The name of the colour by which the object's own colours are multiplied.</summary>
    internal static readonly ShaderValueName Tint = "_Color";

    /// <summary>The name of the colour that covers the object's own colours. Its alpha says how much of them it covers.</summary>
    internal static readonly ShaderValueName Blink = "_BlinkColor";

    // Most sets hold only a few values, so searching the list is faster than a dictionary.
    readonly List<ShaderValue> _values = [];

    public void Set(ShaderValueName name, float value) => Set(name, new Vector4(value, 0, 0, 0));

    public void Set(ShaderValueName name, Vector4 value)
    {
        ref var entry = ref Entry(name, ShaderValueKind.Number);
        entry.Number = value;
    }

    public void Set(ShaderValueName name, Color value) => Set(name, new Vector4(value.R, value.G, value.B, value.A));

    public void Set(ShaderValueName name, Texture? value)
    {
        ref var entry = ref Entry(name, ShaderValueKind.Texture);
        entry.Texture = value;
    }

    public void Set(ShaderValueName name, in Matrix4x4 value)
    {
        ref var entry = ref Entry(name, ShaderValueKind.Matrix);
        if (entry.Numbers?.Length != 4)
            entry.Numbers = new Vector4[4];
        MemoryMarshal.Cast<Vector4, Matrix4x4>(entry.Numbers.AsSpan())[0] = value;
    }

    public void Set(ShaderValueName name, ReadOnlySpan<Vector4> values)
    {
        ref var entry = ref Entry(name, ShaderValueKind.Numbers);
        if (entry.Numbers?.Length != values.Length)
            entry.Numbers = new Vector4[values.Length];
        values.CopyTo(entry.Numbers);
    }

    public bool TryGet(ShaderValueName name, out Vector4 value)
    {
        int index = IndexOf(name);
        bool found = index >= 0 && _values[index].Kind == ShaderValueKind.Number;
        value = found ? _values[index].Number : default;
        return found;
    }

    public bool TryGet(ShaderValueName name, out Texture? value)
    {
        int index = IndexOf(name);
        bool found = index >= 0 && _values[index].Kind == ShaderValueKind.Texture;
        value = found ? _values[index].Texture : null;
        return found;
    }

    public void Remove(ShaderValueName name)
    {
        int index = IndexOf(name);
        if (index < 0)
            return;
        _values.RemoveAt(index);
        NoteKinds();
    }

    public void Clear()
    {
        _values.Clear();
        NoteKinds();
    }

    /// <summary>Whether the set contains <see cref="Tint"/> or <see cref="Blink"/>. The GPU gets these two colours separately for each object.</summary>
    internal bool HasColors { get; private set; }

    /// <summary>Whether the set contains values other than <see cref="Tint"/> and <see cref="Blink"/>.</summary>
    /// <remarks>Objects with such values can share a draw call only if they use the same set.</remarks>
    internal bool HasOthers { get; private set; }

    internal ReadOnlySpan<ShaderValue> All => CollectionsMarshal.AsSpan(_values);

    internal int IndexOf(ShaderValueName name)
    {
        var all = All;
        for (int i = 0; i < all.Length; i++)
            if (all[i].Name == name)
                return i;
        return -1;
    }

    internal void CopyFrom(ShaderValues other)
    {
        _values.Clear();
        foreach (var value in other.All)
            _values.Add(value with { Numbers = (Vector4[]?)value.Numbers?.Clone() });
        NoteKinds();
    }

    ref ShaderValue Entry(ShaderValueName name, ShaderValueKind kind)
    {
        int index = IndexOf(name);
        if (index < 0)
        {
            index = _values.Count;
            _values.Add(new() { Name = name });
            NoteKinds();
        }
        ref var entry = ref CollectionsMarshal.AsSpan(_values)[index];
        entry.Kind = kind;
        return ref entry;
    }

    void NoteKinds()
    {
        HasColors = HasOthers = false;
        foreach (ref readonly var value in All)
        {
            bool isColor = value.Name == Tint || value.Name == Blink;
            HasColors |= isColor;
            HasOthers |= !isColor;
        }
    }
}
