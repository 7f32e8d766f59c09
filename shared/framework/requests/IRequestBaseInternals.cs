namespace Corvane;

/// <summary>The side of a request that only the client's connection sees.</summary>
public interface IRequestBaseInternals
{
    /// <summary>None on a server.</summary>
    IRequesClientData? ClientContext { get; set; }
}
