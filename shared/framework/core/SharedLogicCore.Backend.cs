namespace Corvane;

// The start in a backend. Unlike the game, a backend installs the shared logic as a package and provides the version, the logger and the services.
public partial class SharedLogicCore
{
    /// <summary>Creates the shared logic of a backend.</summary>
    /// <param name="serviceLocator">The backend's services.</param>
    /// <param name="configurations">The backend's settings: the installed package, and the folder with the configuration.</param>
    public SharedLogicCore(IServiceLocator serviceLocator, IContextConfigurations configurations)
    {
        ServiceLocator = serviceLocator;
        SetupVersion();
        PackageVersion = configurations.Resolve<SharedLogicPackageInfo>()?.Version;
        Logger.Current.Log($"SL package version is: '{PackageVersion}', will override existing '{Version}'");
        // The package only has a number. The kind of build is still that of the assembly.
        if (PackageVersion != null)
            Version = new(PackageVersion, Version!.IsRelease, Version.IsChina);

        // The backend's logger adds the version to each message, so it can't be used earlier. It hasn't got the message above, so the version is logged again.
        Logger.InitLogger(serviceLocator.Resolve<ILogger>().ForContext("SharedLogicVersion", Version));
        Logger.Current.Log($"SL package version is: '{PackageVersion}'");
        ConfigBasePath = FindConfigs(configurations);
    }

    /// <summary>Sets the version. By default, this is the version of the assembly that contains the derived class.</summary>
    protected virtual void SetupVersion() => Version ??= new(GetType().Assembly);

    /// <summary>Returns the folder with the configuration. If the backend doesn't name one, this is the folder of the program.</summary>
    static string FindConfigs(IContextConfigurations configurations)
    {
        string path = AppContext.BaseDirectory;
        Logger.Current.Log("SL Assembly directory " + path);
        try
        {
            path = Path.Combine(path, configurations.Get<string>("Configs"));
        }
        catch (KeyNotFoundException)
        {
            // The setting is optional, but the settings can't be asked whether they contain it.
        }
        Logger.Current.Log("Configs base path " + path);
        return path;
    }
}
