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
        // If the backend names no package, the version in this message is empty, and the version of the build stays.
        Logger.Current.Log($"SL package version is: '{PackageVersion}', will override existing '{Version}'");
        if (PackageVersion != null)
            Version = GetVersion(PackageVersion, build: Version!);

        // From here on, the backend's logger receives all messages. It adds the version to each of them, so the version must be final.
        Logger.InitLogger(serviceLocator.Resolve<ILogger>().ForContext("SharedLogicVersion", Version));
        Logger.Current.Log($"SL package version is: '{PackageVersion}'");
        ConfigBasePath = FindConfigs(configurations);
    }

    /// <summary>Sets the version of the build, unless it is already set. By default, this is the version of the assembly with the derived class.</summary>
    /// <remarks>Runs before the constructor of the derived class, so overrides can't use what that constructor sets.</remarks>
    protected virtual void SetupVersion() => Version ??= new(GetType().Assembly);

    /// <summary>Returns the version of a package. A package doesn't say whether it is a release, or for China. Only the build knows that.</summary>
    static SharedLogicVersion GetVersion(StringVersion package, SharedLogicVersion build) => new(package, build.IsRelease, build.IsChina);

    /// <summary>Returns the folder with the configuration: the one that the backend's settings name, or the folder of the program.</summary>
    static string FindConfigs(IContextConfigurations configurations)
    {
        string programFolder = AppContext.BaseDirectory;
        Logger.Current.Log("SL Assembly directory " + programFolder);
        string path = Path.Combine(programFolder, GetConfigsSetting(configurations));
        Logger.Current.Log("Configs base path " + path);
        return path;
    }

    /// <summary>Returns the optional setting "Configs", an absolute path or one relative to the program's folder. Empty if the setting is missing.</summary>
    static string GetConfigsSetting(IContextConfigurations configurations)
    {
        try
        {
            return configurations.Get<string>("Configs");
        }
        catch (KeyNotFoundException)
        {
            return "";
        }
    }
}
