namespace Corvane;

/// <summary>Members of a request that only the client's network code should use.</summary>
public interface IRequestBaseInternals
{
    /// <summary>The client's data about the request, or null on a server.</summary>
    IRequesClientData? ClientContext { get; set; }
}
