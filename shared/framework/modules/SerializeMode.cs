namespace Corvane;

/// <summary>The situation in which <see cref="Module.Deserialize"/> is called.</summary>
public enum SerializeMode
{
    /// <summary>A server has loaded the module, or created it.</summary>
    Server = 0,

    /// <summary>The client has loaded the whole profile.</summary>
    ClientFull = 1,

    /// <summary>The client has received a changed module from the server, or has undone the changes of a failed request.</summary>
    ClientUpdate = 2,

    /// <summary>A server has loaded a module of an older version and migrates it next. Missing members must be created now.</summary>
    BeforeMigration = 3,
}
