using System.Globalization;
using System.Reflection;

namespace Corvane;

/// <summary>Generates the keys of all texts that are declared in the code.</summary>
/// <remarks>
/// For example, the field <c>title</c> of the class <c>Shop</c> in the namespace <c>Gui</c> gets the key
/// <c>UI.Shop.title</c>.
/// </remarks>
public static class StaticLocalization
{
    const string RootNamespace = nameof(Corvane);

    /// <summary>Generates the keys for the texts in the static fields of a type.</summary>
    /// <param name="type">The type.</param>
    /// <param name="collector">Called for each text, with its field and type. Must return false; true is logged as an attempt to change the key.</param>
    public static void LocalizeStaticKeys(Type type, Func<ILkey, FieldInfo, object, bool>? collector)
    {
        const BindingFlags OwnStatic = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var fields = type.GetFields(OwnStatic).Where(HoldsKeys).OrderBy(field => field.MetadataToken).ToArray();
        if (fields.Length == 0)
            return;

        string prefix = GetLocalizationPrefix(type);
        foreach (var field in fields)
        {
            object? value = field.GetValue(null);
            if (value is ILkey single)
                Name(single, prefix + field.Name, field);
            else if (value is ILkeyCollection table)
                foreach (object index in IndexesOf(table, $"{prefix}{field.Name}."))
                    Name(table.GetKey(index), string.Create(CultureInfo.InvariantCulture, $"{prefix}{field.Name}.{index}"), field);
        }

        void Name(ILkey key, string text, FieldInfo field)
        {
            if (key.generate)
                key.key = text;
            if (collector?.Invoke(key, field, type) == true)
                Logger.Current.LogError("Коллектор ключей попытался изменить статический ключ!");
        }
    }

    public static string GetLocalizationPrefix(Type type)
    {
        if (type.IsGenericType)
            throw new InvalidOperationException($"Type {type.FullName} contains Lkeys and is a generic type and cannot be localized");
        if (type.GetCustomAttribute<LocalizationPrefixAttribute>() is { } mark)
            return string.IsNullOrEmpty(mark.prefix) ? "" : mark.prefix + ".";

        string group = NamespaceBelowRoot(type) switch
        {
            var name when name.StartsWith("Gui", StringComparison.Ordinal) => "UI.",
            var name when name.StartsWith("Tutorial", StringComparison.Ordinal) => "Tutorial.",
            _ => "Misc.",
        };
        string outer = type.DeclaringType == null ? "" : type.DeclaringType.Name + ".";
        return $"{group}{outer}{type.Name}.";
    }

    static string NamespaceBelowRoot(Type type)
    {
        string name = type.Namespace ?? "";
        return name.StartsWith(RootNamespace + ".", StringComparison.Ordinal) ? name[(RootNamespace.Length + 1)..] : name;
    }

    static bool HoldsKeys(FieldInfo field) =>
        typeof(ILkey).IsAssignableFrom(field.FieldType) || typeof(ILkeyCollection).IsAssignableFrom(field.FieldType);

    /// <summary>
    /// Returns the indexes for which a collection needs texts: all values of an enumeration, or those that the collection
    /// lists itself.
    /// </summary>
    static IEnumerable<object> IndexesOf(ILkeyCollection table, string prefix) =>
        table.keyType.IsEnum ? Enum.GetValues(table.keyType).Cast<object>() : table.GetKeys(prefix);
}
