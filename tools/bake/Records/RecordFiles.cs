namespace Corvane.Bake.Records;

/// <summary>Reads the content files that contain the records.</summary>
static class RecordFiles
{
    public const string Folder = "content", Ids = "ids.json";

    public static (List<PackNode> Files, PackIds Ids) Read(string folder)
    {
        var files = Directory.GetFiles(folder, "*.json").Order(StringComparer.Ordinal)
            .Select(path => PackText.Read(new(Path.GetFileName(path), File.ReadAllBytes(path)))).ToList();
        var ids = PackIds.Read(files.Single(file => file.File == Ids));
        files.RemoveAll(file => file.File == Ids);
        return (files, ids);
    }

    /// <summary>Returns all records, even if they break rules, or null if they can't be read. <see cref="RecordStep"/> reports the errors.</summary>
    public static PackSet? TryRead(StepOutput output)
    {
        SharedStartup.Run(new BuildLog());
        try
        {
            var (files, ids) = Read(output.Source(Folder));
            return PackReader.Read(files, ids);
        }
        catch (PackException)
        {
            return null;
        }
    }
}
