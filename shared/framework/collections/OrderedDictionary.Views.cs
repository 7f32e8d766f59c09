namespace Corvane;

// The keys and the values of the dictionary as collections. They copy nothing, so later changes of the dictionary are visible in them, too.
public partial class OrderedDictionary<TKey, TValue>
{
    /// <summary>The keys of the dictionary in order.</summary>
    public sealed class KeysCollection(OrderedDictionary<TKey, TValue> outer) : ConvertedPairs<TKey>(outer)
    {
        public override bool Contains(TKey key) => Outer.ContainsKey(key);

        protected override TKey Convert(KeyValuePair<TKey, TValue> pair) => pair.Key;
    }

    /// <summary>The values of the dictionary in order.</summary>
    public sealed class ValuesCollection(OrderedDictionary<TKey, TValue> outer) : ConvertedPairs<TValue>(outer)
    {
        protected override TValue Convert(KeyValuePair<TKey, TValue> pair) => pair.Value;
    }
}
