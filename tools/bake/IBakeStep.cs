namespace Corvane.Bake;

/// <summary>A step of the content build. It creates one kind of content.</summary>
interface IBakeStep
{
    string Name { get; }

    /// <summary>The files and folders with the step's code, relative to the project's root. When they change, the step creates all its items again.</summary>
    IReadOnlyList<string> Code { get; }

    /// <summary>The files and folders that the step reads. The step runs again when these or its code have changed.</summary>
    /// <remarks>Wildcards are allowed, as in <c>content/*.json</c>.</remarks>
    IReadOnlyList<string> Inputs { get; }

    /// <summary>The approximate time that one processor core needs to create everything, in seconds, for the progress display. 0 for quick steps.</summary>
    int Effort => 0;

    /// <summary>Creates the step's files and writes them with <paramref name="output"/>. Older files that aren't written again are deleted.</summary>
    void Run(StepOutput output);
}
