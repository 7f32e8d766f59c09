using MongoDB.Bson.IO;

namespace Corvane.Tests;

/// <summary>A second module for tests. Tests can make it fail when it observes an event or is saved.</summary>
sealed class Diary : Module<Diary>, IProfileSaveHandler, IServerEventObserver<Ledger.Deposited>, IServerEventObserver<PaymentCompleteEvent>
{
    /// <summary>Whether the module throws when it observes a purchase.</summary>
    [NonSerialized] public bool full;

    [NonSerialized] public int failedSaves;

    /// <summary>The value of <see cref="Ledger.deposited"/> when this module observed the last deposit. Shows which module observes events first.</summary>
    [NonSerialized] public int? seenDeposits;

    public int pages { get; internal set; }

    /// <summary>If not null, the module can't be serialized.</summary>
    public TornPage? torn { get; internal set; }

    public bool Event(Ledger.Deposited data)
    {
        seenDeposits = Ledger.InstanceReadonly.deposited;
        if (data.Amount <= 100)
            return false;
        pages++;
        return true;
    }

    public bool Event(PaymentCompleteEvent data)
    {
        if (!full)
            return false;
        pages++;
        throw new InvalidOperationException("The diary is full");
    }

    public Task OnAfterProfileSave(ServerProfile profile) => Task.CompletedTask;

    public Task OnFailedProfileSave()
    {
        failedSaves++;
        return Task.CompletedTask;
    }

    /// <summary>Changes several modules. If <see cref="torn"/> is true, saving them fails halfway.</summary>
    public sealed class Write : Request
    {
        public bool torn;

        protected override void Process(Diary diary)
        {
            diary.pages++;
            diary.torn = torn ? new() : null;
            Ledger.Instance.coins--;
            Corvane.Modules.Status.Instance.musicOff = torn;
        }
    }

    public sealed class TornPage : ISelfSerializer
    {
        public void Serialize(BsonWriter writer) => throw new InvalidDataException("A page is torn");

        public void Deserialize(BsonReader reader, ref bool changed) => reader.SkipValue();

        public bool ShouldSerialize() => true;
    }
}
