using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The player knows all of the game already, and has got nothing for it.</summary>
public sealed class FinishTutorials : Module<Tutorial>.Request
{
    protected override void Process(Tutorial module)
    {
        foreach (var id in Enum.GetValues<TutorialId>())
            module.SetState(id, TutorialState.Completed);
    }
}
