namespace Corvane;

/// <summary>Finds the class of a request by the names in the route of its message.</summary>
public static class SharedLogicRequests
{
    static readonly Lazy<Dictionary<(string? module, string? name), Type>> ByName = new(GetRequestMap);

    /// <summary>All request classes by the names of their module and of the request.</summary>
    public static IReadOnlyDictionary<(string? module, string? name), Type> Requests => ByName.Value;

    static Dictionary<(string? module, string? name), Type> GetRequestMap() => ReflectionInitialization
        .GetSubTypes(typeof(RequestBase)).Values
        .ToDictionary(type => (type.DeclaringType?.Name, (string?)type.Name));
}
