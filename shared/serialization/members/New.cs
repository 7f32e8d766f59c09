using System.Linq.Expressions;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Corvane;

/// <summary>Makes objects of a type that may have no public constructor without arguments, or none at all.</summary>
public static class New<T>
{
    /// <summary>Chosen once for each type; calling it costs about as much as a constructor.</summary>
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
