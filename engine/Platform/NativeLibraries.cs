using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Loads the native libraries before the app uses them. Otherwise, a library that a virus scanner has locked would end the app.</summary>
static partial class NativeLibraries
{
    /// <summary>The libraries that every start needs.</summary>
    /// <remarks>This excludes cimgui.dll: only the developer panels use it, and it needs a C++ runtime that isn't part of Windows.</remarks>
    static readonly string[] s_names = ["SDL3.dll", "libSkiaSharp.dll", "libHarfBuzzSharp.dll"];

    /// <summary>Loads all libraries on Windows, and waits if another program has locked them. Does nothing on other systems, which don't lock files.</summary>
    /// <exception cref="AssetException">A library is missing, damaged or still locked.</exception>
    public static void Load()
    {
        if (!OperatingSystem.IsWindows())
            return;
        // These are the folders in which .NET looks for libraries. Windows doesn't open a file again if it is already loaded from the same path.
        string[] folders = [.. ((string?)AppContext.GetData("NATIVE_DLL_SEARCH_DIRECTORIES") ?? "").Split(Path.PathSeparator), AppContext.BaseDirectory];
        foreach (string name in s_names)
        {
            string path = folders.Select(folder => Path.Combine(folder, name)).FirstOrDefault(File.Exists)
                ?? throw new AssetException(name, "the library is missing.");
            try
            {
                SafeFile.WhenFree(() => Load(path));
            }
            catch (Exception failure)
            {
                throw new AssetException(name, "the library can't be loaded.", failure);
            }
        }
    }

    static void Load(string path)
    {
        // NativeLibrary.Load doesn't tell whether the file is locked.
        if (LoadLibrary(path) == 0)
            Marshal.ThrowExceptionForHR(Marshal.GetHRForLastWin32Error());
    }

    [LibraryImport("kernel32", EntryPoint = "LoadLibraryW", SetLastError = true, StringMarshalling = StringMarshalling.Utf16)]
    private static partial nint LoadLibrary(string path);
}
