namespace Corvane;

// Further hints that design tools understand. No configuration class needs them at the moment, but new fields can use them. They only change how the
// tools show and store a field, and have no effect in the game.

// When and how a field is shown:

/// <summary>Makes design tools show a field only under a condition: the value of another field, or the class of the object.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class VisibleIfAttribute : Attribute
{
    /// <param name="flagName">The name of another field of the same object.</param>
    /// <param name="valueMask">The values of that field for which this one is shown.</param>
    public VisibleIfAttribute(string flagName, int valueMask)
    {
        this.flagName = flagName;
        this.valueMask = valueMask;
    }

    /// <param name="derivedType">A class that derives from the one with the field.</param>
    /// <param name="visibleInDerivedType">Whether the field is shown only in objects of that class, or only in all others.</param>
    public VisibleIfAttribute(Type derivedType, bool visibleInDerivedType)
    {
        this.derivedType = derivedType;
        this.visibleInDerivedType = visibleInDerivedType;
    }

    public string? flagName { get; }
    public int valueMask { get; }
    public Type? derivedType { get; }
    public bool visibleInDerivedType { get; }
}

/// <summary>Marks an enumeration that design tools show as a set of flags.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumFlagsAttribute : Attribute;

/// <summary>Marks an enumeration that design tools show as a number.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumIntAttribute(bool readOnly) : Attribute
{
    public bool readOnly { get; } = readOnly;
}

/// <summary>Marks an enumeration whose values design tools show by name.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumLabelAttribute : Attribute;

/// <summary>Marks a class whose records each have their own icon in design tools.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class HasIconAttribute : Attribute;

/// <summary>Marks a field whose icon design tools show as a picture.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class IconPreviewAttribute : Attribute;

/// <summary>Marks a number that design tools show in percent.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PercentageAttribute : Attribute;

// Which values designers can enter:

/// <summary>Limits a field that is itself a range, such as <see cref="RangeInt"/>: designers can't enter a wider one.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RangeRangeAttribute : Attribute
{
    public RangeRangeAttribute() => unlimited = true;

    public RangeRangeAttribute(float min, float max)
    {
        this.min = min;
        this.max = max;
    }

    public bool unlimited { get; }
    public float min { get; }
    public float max { get; }
}

/// <summary>Marks a range whose limits can have decimal places.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class FloatRangeAttribute : Attribute;

/// <summary>Limits the objects that design tools offer for a field to one type and one folder.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ObjectOfTypeAttribute(string type, string path) : Attribute
{
    public string type { get; } = type;
    public string path { get; } = path;
}

/// <summary>Marks a field for which design tools offer all classes that derive from its type.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SerializeReferenceEditorAttribute : Attribute;

/// <summary>Marks a field onto which objects can be dragged in design tools.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AcceptDragAttribute : Attribute;

/// <summary>Marks a position that designers can edit by dragging a handle in their editor.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SceneHandleAttribute : Attribute
{
    public string? handleType { get; set; }
}

// Which fields designers don't enter themselves, and how the tools store objects:

/// <summary>Marks a field that design tools fill with the children of the object that contains the field.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AutoFillChildrenAttribute : Attribute;

/// <summary>Marks a field that only the design tools set.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NoManualEditAttribute : Attribute;

/// <summary>Marks a field that is only set at run time, and never in design tools.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RuntimeOnlyAttribute : Attribute;

/// <summary>Marks a field whose object is stored inside the record instead of separately.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SubassetAttribute : Attribute;

// Markers whose meaning only the design tools define:

[AttributeUsage(AttributeTargets.Field)]
public sealed class LevelSceneAttribute : Attribute;

[AttributeUsage(AttributeTargets.Field)]
public sealed class ScalableAttribute : Attribute;

[AttributeUsage(AttributeTargets.Field)]
public sealed class TemplateSourceAttribute : Attribute;
