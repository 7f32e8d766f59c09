/*
 * Addresses admin messages by a service name and an optional method name, from which equality,
 * hash code and text are all derived.
 */
namespace Corvane.Contracts;

public enum AdminMessageRouteDirection
{
    Request = 0,
    Response = 1,
}

/// <summary>The address of an admin message. Comparisons ignore <see cref="Direction"/>.</summary>
public sealed class AdminMessageRoute : IEquatable<AdminMessageRoute>
{
    public const string ERROR_FIRST_ROUTE_PART_IS_MISSED = "The first SharedMessage route part is missed.";

    /// <summary>
    /// Skips the check below, so Service stays null until it is set.
    /// </summary>
    public AdminMessageRoute() { }

    public AdminMessageRoute(
        string service, string? method, AdminMessageRouteDirection direction = AdminMessageRouteDirection.Request)
    {
        // Empty or blank names also throw ArgumentNullException, while a null method is accepted.
        if (string.IsNullOrWhiteSpace(service))
            throw new ArgumentNullException(nameof(service), ERROR_FIRST_ROUTE_PART_IS_MISSED);
        Service = service;
        Method = method;
        Direction = direction;
    }

    public string? Service { get; set; }
    public string? Method { get; set; }
    public AdminMessageRouteDirection Direction { get; set; }

    public bool Equals(AdminMessageRoute? other) => other != null && Service == other.Service && Method == other.Method;

    public override bool Equals(object? other) => Equals(other as AdminMessageRoute);

    /// <summary>
    /// Changing Service or Method while the route is a dictionary key makes the entry unfindable.
    /// </summary>
    public override int GetHashCode() => HashCode.Combine(Service, Method);

    /// <summary>
    /// A null method leaves the dot: "shop" gives "shop.".
    /// </summary>
    public override string ToString() => $"{Service}.{Method}";
}
