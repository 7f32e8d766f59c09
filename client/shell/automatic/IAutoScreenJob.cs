namespace Corvane.Shell;

/// <summary>A job of the <see cref="AutoScreenSystem"/>. It runs once, when only the main screen is open.</summary>
public interface IAutoScreenJob
{
    /// <summary>The priority. The job with the lowest number runs first.</summary>
    int Priority { get; }

    /// <summary>Returns whether the job is ready. If it isn't, it continues to wait while other jobs run.</summary>
    bool CanProcess();

    /// <returns>A task that completes when the player has seen everything that the job shows.</returns>
    Task Process();
}

/// <summary>The base class of most jobs. By default, a job is always ready and has the lowest priority.</summary>
public abstract class DefaultAutoScreenJob : IAutoScreenJob
{
    public int Priority { get; init; } = int.MaxValue;

    public virtual bool CanProcess() => true;

    public abstract Task Process();
}

public sealed class DoSomethingJob(Func<Task> taskGetter) : DefaultAutoScreenJob
{
    public Func<bool>? When { get; init; }

    public override bool CanProcess() => When?.Invoke() ?? true;

    public override Task Process() => taskGetter();
}
