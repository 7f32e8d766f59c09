namespace Corvane;

/// <summary>Data of the game that exists once and consists of parts.</summary>
/// <typeparam name="T">The class itself.</typeparam>
/// <typeparam name="TK">Of its parts.</typeparam>
public abstract class ScriptableSingletonContainer<T, TK> : ScriptableSingleton<T> where T : ScriptableSingletonContainer<T, TK>
{
    public TK[] elements = [];
}
