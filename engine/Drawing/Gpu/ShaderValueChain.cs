namespace Engine;

/// <summary>The sets of shader values for one draw: those of the submesh (slot), the renderer, its group and the material, and the global set.</summary>
/// <remarks>If several sets contain a value, the first one takes effect. The first three can be null.</remarks>
readonly record struct ShaderValueChain(ShaderValues? Slot, ShaderValues? Own, ShaderValues? Group, ShaderValues Material, ShaderValues Globals)
{
    public bool Has(ShaderValueName name) => TryGet(name, out _);

    public bool TryGet(ShaderValueName name, out ShaderValue value) =>
        TryGet(Slot, name, out value) || TryGet(Own, name, out value) || TryGet(Group, name, out value)
        || TryGet(Material, name, out value) || TryGet(Globals, name, out value);

    /// <summary>Finds <see cref="ShaderValues.Tint"/> or <see cref="ShaderValues.Blink"/> faster than <c>TryGet</c>, by skipping sets without them.</summary>
    public bool TryGetColor(ShaderValueName name, out Vector4 color) =>
        TryGetColor(Slot, name, out color) || TryGetColor(Own, name, out color) || TryGetColor(Group, name, out color)
        || TryGetColor(Material, name, out color) || TryGetColor(Globals, name, out color);

    static bool TryGetColor(ShaderValues? values, ShaderValueName name, out Vector4 color)
    {
        color = default;
        return values is { HasColors: true } && values.TryGet(name, out color);
    }

    static bool TryGet(ShaderValues? values, ShaderValueName name, out ShaderValue value)
    {
        int index = values?.IndexOf(name) ?? -1;
        value = index >= 0 ? values!.All[index] : default;
        return index >= 0;
    }
}
