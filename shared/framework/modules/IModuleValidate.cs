namespace Corvane;

/// <summary>A module that can repair its data.</summary>
public interface IModuleValidate
{
    /// <summary>Whether the module needs a repair after a login. <see cref="Validate"/> can also be called if this is false.</summary>
    bool NeedValidate { get; }

    /// <summary>Repairs the module's data.</summary>
    /// <param name="reconnecting">Whether the player was already playing and had lost the connection.</param>
    void Validate(bool reconnecting);
}
