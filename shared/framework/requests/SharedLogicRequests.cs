namespace Corvane;

/// <summary>Finds the class of a request by the route of its message.</summary>
public static class SharedLogicRequests
{
    static readonly Lazy<Dictionary<(string? module, string? name), Type>> ByName = new(GetRequestMap);

    /// <summary>Every request class by its module and its name.</summary>
    public static IReadOnlyDictionary<(string? module, string? name), Type> Requests => ByName.Value;

    /// <summary>Two classes under one name would make a route ambiguous: that fails.</summary>
    static Dictionary<(string? module, string? name), Type> GetRequestMap() => ReflectionInitialization
        .GetSubTypes(typeof(RequestBase)).Values
        .ToDictionary(type => (type.DeclaringType?.Name, (string?)type.Name));
}
