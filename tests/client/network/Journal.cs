using Corvane.Modules;
using MongoDB.Bson.IO;

namespace Corvane.Client.Tests;

/// <summary>A module that keeps each entry as often as it was written.</summary>
sealed class Journal : Module<Journal>
{
    public List<int> entries { get; internal set; } = [];

    public override void Deserialize(SerializeMode mode) => entries ??= [];

    /// <summary>Written by the client at once, and then by the server.</summary>
    public class Write : Request
    {
        public int entry;

        protected override void Process(Journal journal) => journal.entries.Add(entry);
    }

    /// <summary>Written by the server only.</summary>
    public sealed class WriteThere : Write
    {
        public override bool allowOfflineExecution => false;
    }

    /// <summary>Each side writes something else.</summary>
    public sealed class Differ : Request
    {
        protected override void Process(Journal journal) => journal.entries.Add(Profile.current is ClientProfile ? 1 : 2);
    }

    /// <summary>The client's rules refuse what the server's allow.</summary>
    public sealed class WriteInVain : Write
    {
        protected override void Process(Journal journal)
        {
            base.Process(journal);
            if (Profile.current is ClientProfile)
                Fail("Not here");
        }
    }

    /// <summary>It can't be sent.</summary>
    public sealed class Unwritable : Request
    {
        public Broken? broken = new();

        protected override void Process(Journal journal)
        {
        }
    }

    public sealed class Broken : ISelfSerializer
    {
        public void Serialize(BsonWriter writer) => throw new InvalidDataException("It can't be written");

        public void Deserialize(BsonReader reader, ref bool changed) { }

        public bool ShouldSerialize() => true;
    }

    /// <summary>Stops the clocks of both sides at that time.</summary>
    public sealed class StopClock : Request
    {
        public Timestamp time;

        protected override void Process(Journal journal) => Status.Instance.frozenTime = time;
    }
}
