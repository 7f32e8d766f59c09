namespace Corvane;

/// <summary>The reason why <see cref="Module.Deserialize"/> is called.</summary>
public enum SerializeMode
{
    /// <summary>A server loaded the module, or created it.</summary>
    Server = 0,

    /// <summary>The client loaded the whole profile.</summary>
    ClientFull = 1,

    /// <summary>The client applied a patch, or undid a failed request.</summary>
    ClientUpdate = 2,

    /// <summary>A server loaded a module of an older version. The migration comes next, so missing members must be created now.</summary>
    BeforeMigration = 3,
}
