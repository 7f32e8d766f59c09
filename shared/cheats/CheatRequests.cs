namespace Corvane.Modules;

// Base classes for cheats. After a successful request, they mark the player as a cheater.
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

    /// <summary>A cheat with a response.</summary>
    public abstract class CheatRequest<TResult> : Request<TResult> where TResult : Response
    {
        protected abstract void CheatProcess(Cheat cheat, TResult response);

        protected override void Process(Cheat cheat, TResult response)
        {
            CheatProcess(cheat, response);
            MarkCheater();
        }
    }

    /// <summary>A cheat that changes the module <typeparamref name="TModule"/>.</summary>
    public abstract class ModuleChangeRequest<TModule> : CheatRequest where TModule : Module<TModule>
    {
        protected abstract void ChangeProcess(TModule module);

        protected override void CheatProcess(Cheat cheat) => ChangeProcess(Module<TModule>.Instance);
    }

    /// <summary>A cheat that changes the module <typeparamref name="TModule"/> and has a response.</summary>
    public abstract class ModuleChangeRequest<TModule, TResult> : CheatRequest<TResult>
        where TModule : Module<TModule> where TResult : Response
    {
        protected abstract void ChangeProcess(TModule module, TResult response);

        protected override void CheatProcess(Cheat cheat, TResult response) => ChangeProcess(Module<TModule>.Instance, response);
    }
}
