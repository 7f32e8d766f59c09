namespace Corvane.Tests;

/// <summary>A second module, which breaks on demand.</summary>
sealed class Diary : Module<Diary>, IProfileSaveHandler
{
    [NonSerialized] public bool torn;
    [NonSerialized] public int failedSaves;

    int _pages;

    public int pages
    {
        get => torn ? throw new InvalidDataException("A page is torn") : _pages;
        internal set => _pages = value;
    }

    public Task OnAfterProfileSave(ServerProfile profile) => Task.CompletedTask;

    public Task OnFailedProfileSave()
    {
        failedSaves++;
        return Task.CompletedTask;
    }

    /// <summary>Changes both modules. A torn diary can't be stored.</summary>
    public sealed class Write : Request
    {
        public bool torn;

        protected override void Process(Diary diary)
        {
            diary.pages++;
            diary.torn = torn;
            Ledger.Instance.coins--;
        }
    }
}
