namespace Corvane;

/// <summary>A collection whose keys are stored by their names. Renaming one makes saved profiles unreadable.</summary>
public class EnumStringCollection<TKey, TValue>() : Collection<TKey, TValue>(Enum32Comparer<TKey>.Default) where TKey : struct, Enum
{
    protected override string KeyToString(TKey key) => key.ToString();

    protected override TKey StringToKey(string name) => Enum.Parse<TKey>(name);
}
