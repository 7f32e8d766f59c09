using Corvane.Modules;
using MongoDB.Bson.IO;

namespace Corvane.Client.Tests;

/// <summary>A module for tests, which keeps every entry that a request writes. An entry that was written twice appears twice.</summary>
sealed class Journal : Module<Journal>
{
    public List<int> entries { get; internal set; } = [];

    public override void Deserialize(SerializeMode mode) => entries ??= [];

    /// <summary>Adds an entry, first on the client and then on the server.</summary>
    public class Write : Request
    {
        public int entry;

        protected override void Process(Journal journal) => journal.entries.Add(entry);
    }

    /// <summary>Adds an entry on the server. The client receives it with the response.</summary>
    public sealed class WriteThere : Write
    {
        public override bool allowOfflineExecution => false;
    }

    /// <summary>Adds different entries on client and server: 1 and 2.</summary>
    public sealed class Differ : Request
    {
        protected override void Process(Journal journal) => journal.entries.Add(Profile.current is ClientProfile ? 1 : 2);
    }

    /// <summary>Adds an entry on the server, although the request has failed on the client.</summary>
    public sealed class WriteInVain : Write
    {
        protected override void Process(Journal journal)
        {
            base.Process(journal);
            if (Profile.current is ClientProfile)
                Fail("Not here");
        }
    }

    /// <summary>A request that can't be serialized, and so can't be sent.</summary>
    public sealed class Unwritable : Request
    {
        public Broken? broken = new();

        protected override void Process(Journal journal)
        {
        }
    }

    public sealed class Broken : ISelfSerializer
    {
        public void Serialize(BsonWriter writer) => throw new InvalidDataException("This request can't be serialized");

        public void Deserialize(BsonReader reader, ref bool changed) { }

        public bool ShouldSerialize() => true;
    }

    /// <summary>Stops the clocks of client and server at the given time.</summary>
    public sealed class StopClock : Request
    {
        public Timestamp time;

        protected override void Process(Journal journal) => Status.Instance.frozenTime = time;
    }
}
