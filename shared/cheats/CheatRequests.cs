namespace Corvane.Modules;

// What the requests of developers are made of. All of these mark the player once they have succeeded.
public sealed partial class Cheat
{
    public abstract class CheatRequest : Request
    {
        protected abstract void CheatProcess(Cheat cheat);

        protected override void Process(Cheat cheat)
        {
            CheatProcess(cheat);
            MarkCheater();
        }
    }

    /// <inheritdoc cref="CheatRequest"/>
    public abstract class CheatRequest<TResult> : Request<TResult> where TResult : Response
    {
        protected abstract void CheatProcess(Cheat cheat, TResult response);

        protected override void Process(Cheat cheat, TResult response)
        {
            CheatProcess(cheat, response);
            MarkCheater();
        }
    }

    /// <summary>Changes another module.</summary>
    public abstract class ModuleChangeRequest<TModule> : CheatRequest where TModule : Module<TModule>
    {
        protected abstract void ChangeProcess(TModule module);

        protected override void CheatProcess(Cheat cheat) => ChangeProcess(Module<TModule>.Instance);
    }

    /// <inheritdoc cref="ModuleChangeRequest{TModule}"/>
    public abstract class ModuleChangeRequest<TModule, TResult> : CheatRequest<TResult>
        where TModule : Module<TModule> where TResult : Response
    {
        protected abstract void ChangeProcess(TModule module, TResult response);

        protected override void CheatProcess(Cheat cheat, TResult response) => ChangeProcess(Module<TModule>.Instance, response);
    }
}
