namespace Corvane;

/// <summary>What a step acts on: something new, or something that an earlier step of the scene brought in.</summary>
public abstract class ScenarioVar
{
    /// <summary>Take what was saved under the name.</summary>
    public bool useSaved;

    /// <summary>Later steps find the object by it. Without a name nobody does.</summary>
    public string name = "";

    public bool IsEmpty => useSaved ? string.IsNullOrWhiteSpace(name) : IsValueEmpty;

    /// <summary>Makes something new that later steps can find.</summary>
    public bool IsSaved => !useSaved && !string.IsNullOrWhiteSpace(name);

    /// <summary>For the graph editor.</summary>
    public string? Caption => IsEmpty ? null : useSaved ? SavedScenarioVar.CaptionOf(name) : ValueCaption;

    public abstract AssetReferenceGameObject? AssetRef { get; }
    public abstract bool IsValueEmpty { get; }
    public abstract string? ValueCaption { get; }
}

public abstract class GameItemVar<T> : ScenarioVar where T : GameItem
{
    public T? value;

    public override AssetReferenceGameObject? AssetRef => null;
    public override bool IsValueEmpty => value is null;
    public override string? ValueCaption => value?.caption.ToString();
}

/// <summary>Somebody who walks about.</summary>
public class CharacterVar : GameItemVar<CharacterData>
{
    public override AssetReferenceGameObject? AssetRef => value?.view;
}

/// <summary>A thing of the world.</summary>
public class PrefabVar : ScenarioVar
{
    public AssetReferenceGameObject value = new();

    public override AssetReferenceGameObject AssetRef => value;
    public override bool IsValueEmpty => value.IsNull();
    public override string ValueCaption => value.guid;
}

/// <summary>Something that an earlier step brought in.</summary>
public class SavedScenarioVar
{
    public string name = "";

    public bool IsEmpty => string.IsNullOrWhiteSpace(name);

    /// <summary>For the graph editor.</summary>
    public string? Caption => IsEmpty ? null : CaptionOf(name);

    internal static string CaptionOf(string name) => $"<color=blue>{name}</color>";
}

/// <summary>A step that brings something in, or acts on it.</summary>
public interface IScenarioVarHolder
{
    IEnumerable<ScenarioVar> ScenarioVars { get; }
}
