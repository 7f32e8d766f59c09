namespace Corvane;

/// <summary>What filled a module before its <see cref="Module.Deserialize"/> hook runs.</summary>
public enum SerializeMode
{
    /// <summary>A server loaded the module, or created it.</summary>
    Server = 0,

    /// <summary>The client loaded the whole profile.</summary>
    ClientFull = 1,

    /// <summary>The client applied a patch.</summary>
    ClientUpdate = 2,

    /// <summary>A server read a document of an older version. The migration comes next, and wants every member to be there.</summary>
    BeforeMigration = 3,
}
