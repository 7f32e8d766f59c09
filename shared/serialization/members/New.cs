using System.Linq.Expressions;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Corvane;

/// <summary>Creates instances of a type without requiring a public parameterless constructor.</summary>
public static class New<T>
{
    /// <summary>Creates an instance. If the type is a struct or has no parameterless constructor, no constructor runs.</summary>
    public static readonly Func<T> Create = GenerateFactory();

    static Func<T> GenerateFactory()
    {
        if (typeof(T).IsValueType)
            return () => default!;
        var constructor = typeof(T).GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []);
        if (constructor == null)
            return () => (T)RuntimeHelpers.GetUninitializedObject(typeof(T));
        return Expression.Lambda<Func<T>>(Expression.New(constructor)).Compile();
    }
}
