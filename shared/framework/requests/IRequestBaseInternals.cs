namespace Corvane;

/// <summary>Members of a request for the client's connection.</summary>
public interface IRequestBaseInternals
{
    /// <summary>The client's data about the request, or null on a server.</summary>
    IRequesClientData? ClientContext { get; set; }
}
