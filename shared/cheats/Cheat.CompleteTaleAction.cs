namespace Corvane.Modules;

public sealed partial class Cheat
{
    /// <summary>Does actions of the running tale at once.</summary>
    public sealed class CompleteTaleAction : Request
    {
        public List<TaleActionData> taleActions = [];

        protected override void Process(Cheat cheat)
        {
            Tales.Instance.ForceCompleteTaleAction(taleActions);
            Status.Instance.cheater = true;
        }
    }
}
