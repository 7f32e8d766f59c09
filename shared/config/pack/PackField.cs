using System.Reflection;

namespace Corvane;

/// <summary>A field that content files can set.</summary>
sealed class PackField
{
    /// <summary>The suffix in the names of many <see cref="Variant{T}"/> fields. Content files leave it out.</summary>
    const string VariantSuffix = "Variant";

    // The full name is necessary, because the rules have an OrderedDictionary of their own.
    static readonly Dictionary<Type, System.Collections.Generic.OrderedDictionary<string, PackField>> ByType = [];

    readonly FieldInfo _field;
    readonly Lazy<bool> _isRequired;

    PackField(FieldInfo field)
    {
        _field = field;
        Type = field.FieldType;
        Name = IsVariant(Type) && field.Name.EndsWith(VariantSuffix, StringComparison.Ordinal) ? field.Name[..^VariantSuffix.Length] : field.Name;
        TextKey = field.GetCustomAttribute<KeyGenerationAttribute>();
        IsNamedAfterRecord = field.IsDefined(typeof(NamedAfterRecordAttribute));
        _isRequired = new(() => !Type.IsValueType && new NullabilityInfoContext().Create(field).ReadState == NullabilityState.NotNull);
    }

    /// <summary>The field's name in content files. For fields of type <see cref="Variant{T}"/>, "Variant" at the end is left out.</summary>
    public string Name { get; }

    public Type Type { get; }
    public KeyGenerationAttribute? TextKey { get; }
    public bool IsNamedAfterRecord { get; }

    /// <summary>Whether the field must have a value, because its type is a reference type that isn't nullable.</summary>
    public bool IsRequired => _isRequired.Value;

    /// <summary>Returns the fields of a class by their names in content files, in the order of their declaration.</summary>
    public static System.Collections.Generic.OrderedDictionary<string, PackField> Of(Type type)
    {
        lock (ByType)
        {
            if (ByType.TryGetValue(type, out var fields))
                return fields;
            fields = [];
            foreach (var field in type.GetFields().Where(IsContent).Select(field => new PackField(field)))
                fields.Add(field.Name, field);
            ByType[type] = fields;
            return fields;
        }
    }

    public object? Get(object owner) => _field.GetValue(owner);

    public void Set(object owner, object? value) => _field.SetValue(owner, value);

    /// <summary>Whether content files can set the field. The loader itself sets the ids of records and the owners of components.</summary>
    static bool IsContent(FieldInfo field) =>
        field is { IsStatic: false, IsInitOnly: false }
        && field.DeclaringType != typeof(GameItemBase)
        && !(field.DeclaringType == typeof(GameItemComponent) && field.Name == nameof(GameItemComponent.owner));

    static bool IsVariant(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Variant<>);
}
