namespace Corvane.Bake;

/// <summary>Makes one kind of content.</summary>
interface IBakeStep
{
    string Name { get; }

    /// <summary>Files and folders of the code that makes it, from the project's root. Nothing made by older code is used again.</summary>
    IReadOnlyList<string> Code { get; }

    /// <summary>Files, also as <c>content/*.json</c>, and folders that it is made of. While neither these nor the code change, the step is left out.</summary>
    IReadOnlyList<string> Inputs { get; }

    /// <summary>How long one processor takes to make all of it, in seconds. Roughly, for <see cref="Progress"/>; what is quick needs none.</summary>
    int Effort => 0;

    /// <summary>Writes the files of this step through its output; what it wrote the last time and doesn't write now is deleted.</summary>
    void Run(StepOutput output);
}
