namespace Corvane;

/// <summary>The situation in which <see cref="Module.Deserialize"/> is called.</summary>
public enum SerializeMode
{
    /// <summary>Used when a server has loaded or created the module, or has restored it after an error.</summary>
    Server = 0,

    /// <summary>Used when the client has loaded the whole profile.</summary>
    ClientFull = 1,

    /// <summary>Used when the client has received a changed module from the server, or has undone the changes of a failed request.</summary>
    ClientUpdate = 2,

    /// <summary>Used when a server has loaded a module of an older version and migrates it next. Missing members must be created now.</summary>
    BeforeMigration = 3,
}
