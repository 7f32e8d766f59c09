namespace Engine;

/// <summary>Finds the folder with the game's content, which the content build creates.</summary>
public static class ContentFolder
{
    /// <summary>Returns the path of the nearest folder of this name, in the program's folder or any folder above it.</summary>
    /// <remarks>A published game has the content beside the program. During development, all programs share the one in <c>artifacts</c>.</remarks>
    /// <exception cref="DirectoryNotFoundException">There is no such folder.</exception>
    public static string Find(string name)
    {
        if (Path.IsPathRooted(name))
            return name;
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            string path = Path.Combine(folder.FullName, name);
            if (Directory.Exists(path))
                return path;
        }
        throw new DirectoryNotFoundException($"There is no folder '{name}' beside the program or above it: its content is missing.");
    }
}
