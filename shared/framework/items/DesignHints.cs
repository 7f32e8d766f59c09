namespace Corvane;

/// <summary>A hint on a field of a record, for the tools with which designers edit records. For example, [Percentage] shows 0.25 as 25 %.</summary>
/// <remarks>
/// No field has a hint at the moment, and the game ignores all of them. But the design tools, which aren't part of this project, find them by their names.
/// So don't rename or remove any, nor their members. No test would notice it.
/// </remarks>
[AttributeUsage(AttributeTargets.Field)]
public abstract class FieldHintAttribute : Attribute;

// Hints about how a field is shown:

/// <summary>Shows the field only under a condition, which concerns either another field or the object's class. Each has its own constructor.</summary>
public sealed class VisibleIfAttribute : FieldHintAttribute
{
    /// <summary>Shows the field only if another field of the same object has one of certain values.</summary>
    /// <param name="flagName">The name of the other field.</param>
    /// <param name="valueMask">The values, as a bit mask.</param>
    public VisibleIfAttribute(string flagName, int valueMask) => (this.flagName, this.valueMask) = (flagName, valueMask);

    /// <summary>Shows the field only in objects of a derived class, or only in all others.</summary>
    public VisibleIfAttribute(Type derivedType, bool visibleInDerivedType) =>
        (this.derivedType, this.visibleInDerivedType) = (derivedType, visibleInDerivedType);

    // The condition about another field. With the second constructor, these are null and 0.
    public string? flagName { get; }
    public int valueMask { get; }

    // The condition about the object's class. With the first constructor, these are null and false.
    public Type? derivedType { get; }
    public bool visibleInDerivedType { get; }
}

/// <summary>Shows an enumeration as a set of flags.</summary>
public sealed class EnumFlagsAttribute : FieldHintAttribute;

/// <summary>Shows an enumeration as a number.</summary>
public sealed class EnumIntAttribute(bool readOnly) : FieldHintAttribute
{
    public bool readOnly { get; } = readOnly;
}

/// <summary>Shows the values of an enumeration by name.</summary>
public sealed class EnumLabelAttribute : FieldHintAttribute;

/// <summary>Shows an icon as a picture instead of its name.</summary>
public sealed class IconPreviewAttribute : FieldHintAttribute;

/// <summary>Shows a number in percent.</summary>
public sealed class PercentageAttribute : FieldHintAttribute;

/// <summary>Shows each record of a class with its own icon. The only hint for classes instead of fields.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class HasIconAttribute : Attribute;

// Hints about what designers can enter:

/// <summary>Limits both ends of a range, for example of a <see cref="RangeInt"/>.</summary>
public sealed class RangeRangeAttribute : FieldHintAttribute
{
    /// <summary>Allows any range.</summary>
    public RangeRangeAttribute() => unlimited = true;

    public RangeRangeAttribute(float min, float max) => (this.min, this.max) = (min, max);

    public bool unlimited { get; }
    public float min { get; }
    public float max { get; }
}

/// <summary>Allows decimal places in a range.</summary>
public sealed class FloatRangeAttribute : FieldHintAttribute;

/// <summary>Offers only objects of one type and from one folder.</summary>
/// <param name="type">The name of the type.</param>
/// <param name="path">The path of the folder. Only the tools define its format.</param>
public sealed class ObjectOfTypeAttribute(string type, string path) : FieldHintAttribute
{
    public string type { get; } = type;
    public string path { get; } = path;
}

/// <summary>Offers only scenes that contain a level.</summary>
public sealed class LevelSceneAttribute : FieldHintAttribute;

/// <summary>Offers all classes that derive from the field's type, and creates an object of the chosen class.</summary>
public sealed class SerializeReferenceEditorAttribute : FieldHintAttribute;

/// <summary>Lets designers drag an object onto the field instead of choosing it from a list.</summary>
public sealed class AcceptDragAttribute : FieldHintAttribute;

/// <summary>Lets designers change a position by dragging a handle in the scene.</summary>
public sealed class SceneHandleAttribute : FieldHintAttribute
{
    /// <summary>The kind of handle, or null for the usual one.</summary>
    public string? handleType { get; set; }
}

// Hints about what the tools do with a field themselves:

/// <summary>Fills the field with the children of its object.</summary>
public sealed class AutoFillChildrenAttribute : FieldHintAttribute;

/// <summary>Lets only the tools change the field, not designers.</summary>
public sealed class NoManualEditAttribute : FieldHintAttribute;

/// <summary>Leaves the field alone, because only the running game sets it.</summary>
public sealed class RuntimeOnlyAttribute : FieldHintAttribute;

/// <summary>Stores the field's object in the same file as the record, instead of in a file of its own.</summary>
public sealed class SubassetAttribute : FieldHintAttribute;

/// <summary>Multiplies a decimal number when its object is scaled: it doubles if the object becomes twice as large.</summary>
public sealed class ScalableAttribute : FieldHintAttribute;

/// <summary>Uses the field's object as the template for new ones.</summary>
public sealed class TemplateSourceAttribute : FieldHintAttribute;
