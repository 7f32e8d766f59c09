namespace Corvane.Shell;

/// <summary>Something that waits until only the counters are open, to be shown by itself. It runs once.</summary>
public interface IAutoScreenJob
{
    /// <summary>The lowest runs first.</summary>
    int Priority { get; }

    /// <summary>Otherwise it goes on waiting, and others pass it.</summary>
    bool CanProcess();

    /// <returns>Ends when everything was shown.</returns>
    Task Process();
}

/// <summary>One that can always run, unless it says otherwise, after the urgent ones.</summary>
public abstract class DefaultAutoScreenJob : IAutoScreenJob
{
    public int Priority { get; init; } = int.MaxValue;

    public virtual bool CanProcess() => true;

    public abstract Task Process();
}

/// <summary>One that is made of a single action.</summary>
public sealed class DoSomethingJob(Func<Task> taskGetter) : DefaultAutoScreenJob
{
    /// <summary>Until then it waits; null for one that can always run.</summary>
    public Func<bool>? When { get; init; }

    public override bool CanProcess() => When?.Invoke() ?? true;

    public override Task Process() => taskGetter();
}
