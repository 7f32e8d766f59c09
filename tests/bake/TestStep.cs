namespace Corvane.Bake.Tests;

/// <summary>A build step without code and inputs of its own.</summary>
sealed class TestStep(string name, Action<StepOutput> run) : IBakeStep
{
    public string Name => name;
    public IReadOnlyList<string> Code => [];
    public IReadOnlyList<string> Inputs => [];

    public void Run(StepOutput output) => run(output);
}
