namespace Engine;

/// <summary>Finds the folder with the built content.</summary>
public static class ContentFolder
{
    /// <summary>The nearest folder of that name at or above the program: beside a published game, and in <c>artifacts</c> while developing, where all programs share one.</summary>
    /// <exception cref="DirectoryNotFoundException">There is none.</exception>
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
