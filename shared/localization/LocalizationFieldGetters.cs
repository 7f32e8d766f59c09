using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Corvane;

/// <summary>Returns the value that replaces a placeholder in a text.</summary>
/// <param name="data">The data with the values for all placeholders of the text.</param>
/// <param name="markup">Whether the value may contain tags.</param>
public delegate object? LocalizationFieldGetter<T>(T data, bool markup);

/// <summary>Provides the values for the placeholders of a text by their names.</summary>
public interface ILocaleParamProvider
{
    LString? GetValue(string key, bool markup);
}

/// <summary>
/// Finds the value for a placeholder: an element of the data, a member of the data or the data itself, depending on the
/// type of the data.
/// </summary>
static class LocalizationFieldGetters<T>
{
    static readonly LocalizationFieldGetter<T> Itself = (data, _) => data;

    public static readonly Func<string, LocalizationFieldGetter<T>> Find = Choose();

    static Func<string, LocalizationFieldGetter<T>> Choose()
    {
        var type = typeof(T);
        if (type.IsPrimitive || type == typeof(string) || typeof(LString).IsAssignableFrom(type))
            return _ => Itself;
        if (typeof(IDictionary).IsAssignableFrom(type))
            return name => (data, _) => ((IDictionary)data!)[name];
        if (typeof(ILocaleParamProvider).IsAssignableFrom(type))
            return name => (data, markup) => ((ILocaleParamProvider)data!).GetValue(name, markup);
        return typeof(ITuple).IsAssignableFrom(type) ? FindElement : FindMember;
    }

    static LocalizationFieldGetter<T> FindElement(string name)
    {
        if (int.TryParse(name, NumberStyles.Integer, CultureInfo.InvariantCulture, out int index))
            return (data, _) => ((ITuple)data!)[index];
        Logger.Current.LogWarning($"Cannot parse arg template {name} as int for tuple");
        return (_, _) => name;
    }

    static LocalizationFieldGetter<T> FindMember(string name)
    {
        switch (typeof(T).GetMember(name).FirstOrDefault())
        {
            case FieldInfo field:
                return (data, _) => field.GetValue(data);
            case PropertyInfo { CanRead: true } property:
                return (data, _) => property.GetValue(data);
            default:
                Logger.Current.LogError($"Object of type {typeof(T).Name} does not have gettable member named {name}");
                return (_, _) => name;
        }
    }
}
