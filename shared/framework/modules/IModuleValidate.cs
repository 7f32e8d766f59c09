namespace Corvane;

/// <summary>A module that can repair itself.</summary>
public interface IModuleValidate
{
    /// <summary>The client asks the server to repair the module after a login.</summary>
    bool NeedValidate { get; }

    /// <param name="reconnecting">The player was playing and lost the connection.</param>
    void Validate(bool reconnecting);
}
