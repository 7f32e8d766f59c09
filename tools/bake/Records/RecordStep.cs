/*
 * Reads the record files, checks them in stages and writes the pack. Run goes from reading and
 * saving ids to the general check, the design rules and the art check, and reports errors with
 * their file and line. A PackException before the last stage skips the pack, and its errors are
 * reported instead.
 */
using System.Text;
using Corvane.Bake.Records.Rules;

namespace Corvane.Bake.Records;

/// <summary>Checks all records and packs them into the file that the game loads.</summary>
sealed class RecordStep : IBakeStep
{
    const string Folder = RecordFiles.Folder;

    public string Name => "records";

    public IReadOnlyList<string> Code => ["shared", "tools/bake/Records"];

    public IReadOnlyList<string> Inputs => [Folder + "/*.json", $"{Folder}/{ArtCheck.List}"];

    public void Run(StepOutput output)
    {
        SharedStartup.Run(new BuildLog());
        string folder = output.Source(Folder);
        try
        {
            var (files, ids) = RecordFiles.Read(folder);
            var set = PackReader.Read(files, ids);
            // Happens before the checks, so new ids are on disk even if the records then turn out
            // to contain mistakes.
            if (ids.HasNew)
                SaveIds(Path.Combine(folder, RecordFiles.Ids), ids);
            var mistakes = PackCheck.Run(set, Validation.Flags.DefaultError).GetAwaiter().GetResult();
            // The design rules run just when the general check finds nothing, because they use
            // Single and direct lookups, which throw on records that don't fit together.
            Report(output, folder, mistakes.Count > 0 ? mistakes : Design.Check(set));
            new ArtCheck(output.Report, output.HasArt, folder, set).Run();
            output.Write(GamePack.FileName, GamePack.Write(files, ids));
        }
        catch (PackException exception)
        {
            Report(output, folder, exception.Errors);
        }
    }

    static void Report(StepOutput output, string folder, IEnumerable<PackError> errors)
    {
        foreach (var error in errors)
            output.Report.Error(new(Path.Combine(folder, error.File), error.Line), error.Message);
    }

    static void SaveIds(string path, PackIds ids)
    {
        SafeFile.Write(path, stream => stream.Write(Encoding.UTF8.GetBytes(ids.Write())));
        Console.WriteLine($"  New records got their ids: commit {Folder}/{RecordFiles.Ids}, too");
    }
}
