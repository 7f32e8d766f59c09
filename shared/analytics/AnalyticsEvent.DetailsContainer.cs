namespace Corvane;

public sealed partial class AnalyticsEvent
{
    /// <summary>Collects named details about an event. <see cref="ToString"/> returns them as one JSON text.</summary>
    public sealed class DetailsContainer
    {
        readonly Dictionary<string, string> _fields = [];

        /// <summary>Adds a text. Throws an exception if there is already one with the same name.</summary>
        public void AddData(string name, string data) => _fields.Add(name, data);

        public override string ToString() => Serialization.SerializeToString(_fields);
    }
}
