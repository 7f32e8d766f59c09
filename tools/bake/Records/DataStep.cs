/*
 * Copies files byte for byte from the top level of two content folders and changes just their
 * names and endings.
 */
namespace Corvane.Bake.Records;

/// <summary>Copies the files in <c>content/singletons</c> and <c>content/materials</c>, which the game reads without any conversion.</summary>
sealed class DataStep : IBakeStep
{
    const string Singletons = "content/singletons", Materials = "content/materials";

    public string Name => "data";
    public IReadOnlyList<string> Code => ["tools/bake/Records/DataStep.cs"];
    public IReadOnlyList<string> Inputs => [Singletons, Materials];

    public void Run(StepOutput output)
    {
        // The ending is replaced, not appended: grass.json becomes Singletons/grass.data.json here
        // and grass.material.json in the next call. The different endings keep files with the same
        // base name apart.
        Copy(Singletons, ".json", "Singletons/", ".data.json");
        Copy(Materials, ".json", "", ".material.json");
        Copy(Materials, ".glsl", "", ".glsl");

        void Copy(string folder, string kind, string to, string ending)
        {
            foreach (string path in Directory.EnumerateFiles(output.Source(folder), "*" + kind))
                output.Write(to + Path.GetFileNameWithoutExtension(path) + ending, File.ReadAllBytes(path));
        }
    }
}
