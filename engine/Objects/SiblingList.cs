namespace Engine;

/// <summary>Objects side by side, in drawing order. Each knows its place, so that look-ups go on from any of them.</summary>
static class SiblingList
{
    public static void AddLast(this ItemList<SceneObject> siblings, SceneObject thing)
    {
        thing.Index = siblings.Count;
        siblings.Add(thing);
    }

    public static void TakeOut(this ItemList<SceneObject> siblings, SceneObject thing)
    {
        siblings.RemoveAt(thing.Index);
        Renumber(siblings, thing.Index);
        thing.Index = 0;
    }

    public static void Move(this ItemList<SceneObject> siblings, SceneObject thing, int index)
    {
        int before = thing.Index;
        siblings.RemoveAt(before);
        siblings.Insert(index, thing);
        Renumber(siblings, Math.Min(before, index));
    }

    /// <summary>The first one from an index on that a look-up may visit.</summary>
    public static SceneObject? FirstFrom(this ItemList<SceneObject>? siblings, int index, bool inactive)
    {
        for (int i = index; i < siblings?.Count; i++)
            if (inactive || siblings[i].Active)
                return siblings[i];
        return null;
    }

    static void Renumber(ItemList<SceneObject> siblings, int from)
    {
        for (int i = from; i < siblings.Count; i++)
            siblings[i].Index = i;
    }
}
