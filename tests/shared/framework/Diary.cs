using MongoDB.Bson.IO;

namespace Corvane.Tests;

/// <summary>A second module, which breaks on demand.</summary>
sealed class Diary : Module<Diary>, IProfileSaveHandler, IServerEventObserver<Ledger.Deposited>, IServerEventObserver<PaymentCompleteEvent>
{
    /// <summary>Purchases can't be noted any more.</summary>
    [NonSerialized] public bool full;

    [NonSerialized] public int failedSaves;

    /// <summary>What the ledger's own observer had made of the last event when this one saw it.</summary>
    [NonSerialized] public int? seenDeposits;

    public int pages { get; internal set; }

    /// <summary>Can't be written.</summary>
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

    /// <summary>Changes both modules, and one of the game that is written first. A torn diary can't be stored.</summary>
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
