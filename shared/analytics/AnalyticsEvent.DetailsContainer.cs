namespace Corvane;

public sealed partial class AnalyticsEvent
{
    /// <summary>Named texts that go into an event as one JSON text.</summary>
    public sealed class DetailsContainer
    {
        readonly Dictionary<string, string> _fields = [];

        /// <summary>Fails for a name that is there already.</summary>
        public void AddData(string name, string data) => _fields.Add(name, data);

        public override string ToString() => Serialization.SerializeToString(_fields);
    }
}
