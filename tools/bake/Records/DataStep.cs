namespace Corvane.Bake.Records;

/// <summary>Brings along the data that exists once, as it stands in <c>content/singletons</c>. The game reads it into its classes.</summary>
sealed class DataStep : IBakeStep
{
    const string Folder = "content/singletons";

    public string Name => "data";
    public IReadOnlyList<string> Code => ["tools/bake/Records/DataStep.cs"];
    public IReadOnlyList<string> Inputs => [Folder];

    public void Run(StepOutput output)
    {
        foreach (string path in Directory.EnumerateFiles(output.Source(Folder), "*.json"))
            output.Write($"Singletons/{Path.GetFileNameWithoutExtension(path)}.data.json", File.ReadAllBytes(path));
    }
}
