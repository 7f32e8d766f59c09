using Corvane.World;

namespace Corvane.Story;

/// <summary>Lights the lanterns of completed chapters of the story in the town. Some chapters have no lantern.</summary>
public sealed class GameSceneLanterns : WorldComponent<GameSceneLanterns>
{
    readonly Dictionary<int, LanternGlow> _lit = [];

    static StoryChapterData[] Chapters => StoriesData.Instance!.chapters;

    public bool IsLit(int chapter) => _lit.ContainsKey(chapter);

    public override void WorldLoaded()
    {
        Own(Stories.Follow(LightTold));
        Own(EventManager.Instance.AddHandler<Scenario.Changed>(OnScenarioChanged));
    }

    void LightTold()
    {
        for (int i = 0; i < Stories.InstanceReadonly.CompletedChapters; i++)
            Light(i);
    }

    /// <summary>Lights the lantern of a chapter as soon as its last scenario ends. The server completes the chapter only after that.</summary>
    void OnScenarioChanged(Scenario.Changed change)
    {
        var story = Stories.InstanceReadonly;
        if (!change.scenario.IsActive && story is { Active: true, CanCompleteCurrent: true } && change.scenario.Data == story.chapterData.finishScenario)
            Light(story.currentChapter);
    }

    void Light(int chapter)
    {
        var position = Chapters.At(chapter).lantern;
        if (_lit.ContainsKey(chapter) || position == default)
            return;
        var glow = _lit[chapter] = new LanternGlow { Object = { Position = FieldSpace.ToWorldWithHeight(position) } };
        Object.AddChild(glow);
    }
}
