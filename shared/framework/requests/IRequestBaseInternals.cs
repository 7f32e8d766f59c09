namespace Corvane;

/// <summary>Lets the client's connection attach its own data to a request.</summary>
public interface IRequestBaseInternals
{
    /// <summary>The client's data about the request, or null on a server.</summary>
    IRequesClientData? ClientContext { get; set; }
}
