namespace Corvane;

/// <summary>The base class of hints that tell design tools how to show a field, or which values designers can enter.</summary>
/// <remarks>
/// This file is a list of marks for the design tools, which aren't part of this project. They know the hints by their names, so don't rename or remove
/// any, even though no field has one at the moment. The game ignores them all. DesignAttributes.cs contains the attributes that are in use.
/// </remarks>
[AttributeUsage(AttributeTargets.Field)]
public abstract class FieldHintAttribute : Attribute;

// When and how a field is shown:

/// <summary>Shows the field only under a condition: the value of another field, or the class of the object.</summary>
public sealed class VisibleIfAttribute : FieldHintAttribute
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

/// <summary>Shows the field's enumeration as a set of flags.</summary>
public sealed class EnumFlagsAttribute : FieldHintAttribute;

/// <summary>Shows the field's enumeration as a number.</summary>
public sealed class EnumIntAttribute(bool readOnly) : FieldHintAttribute
{
    public bool readOnly { get; } = readOnly;
}

/// <summary>Shows the values of the field's enumeration by name.</summary>
public sealed class EnumLabelAttribute : FieldHintAttribute;

/// <summary>Shows the field's icon as a picture.</summary>
public sealed class IconPreviewAttribute : FieldHintAttribute;

/// <summary>Shows the field's number in percent.</summary>
public sealed class PercentageAttribute : FieldHintAttribute;

/// <summary>Shows each record of the class with its own icon. The only hint for classes.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class HasIconAttribute : Attribute;

// Which values designers can enter:

/// <summary>Limits a field that is itself a range, such as <see cref="RangeInt"/>: both its ends must be between two numbers.</summary>
public sealed class RangeRangeAttribute : FieldHintAttribute
{
    /// <summary>Allows any range.</summary>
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

/// <summary>Allows decimal places in the field's range.</summary>
public sealed class FloatRangeAttribute : FieldHintAttribute;

/// <summary>Offers only objects of one type and from one folder.</summary>
public sealed class ObjectOfTypeAttribute(string type, string path) : FieldHintAttribute
{
    public string type { get; } = type;
    public string path { get; } = path;
}

/// <summary>Offers all classes that derive from the field's type.</summary>
public sealed class SerializeReferenceEditorAttribute : FieldHintAttribute;

/// <summary>Lets designers drag objects onto the field.</summary>
public sealed class AcceptDragAttribute : FieldHintAttribute;

/// <summary>Lets designers edit the field's position by dragging a handle.</summary>
public sealed class SceneHandleAttribute : FieldHintAttribute
{
    /// <summary>The kind of handle, for the design tools.</summary>
    public string? handleType { get; set; }
}

// Which fields designers don't enter themselves:

/// <summary>Fills the field with the children of its object.</summary>
public sealed class AutoFillChildrenAttribute : FieldHintAttribute;

/// <summary>Lets only the design tools set the field.</summary>
public sealed class NoManualEditAttribute : FieldHintAttribute;

/// <summary>Marks a field that only the running game sets.</summary>
public sealed class RuntimeOnlyAttribute : FieldHintAttribute;

// What a field contains:

/// <summary>Marks an object that is stored inside the record instead of separately.</summary>
public sealed class SubassetAttribute : FieldHintAttribute;

/// <summary>Marks the scene of a level.</summary>
public sealed class LevelSceneAttribute : FieldHintAttribute;

/// <summary>Marks a value that can be scaled.</summary>
public sealed class ScalableAttribute : FieldHintAttribute;

/// <summary>Marks the source of a template.</summary>
public sealed class TemplateSourceAttribute : FieldHintAttribute;
