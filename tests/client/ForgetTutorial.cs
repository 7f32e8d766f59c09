using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The player has still to learn it.</summary>
public sealed class ForgetTutorial : Module<Tutorial>.Request
{
    public TutorialId id;

    protected override void Process(Tutorial module) => module.SetState(id, TutorialState.Seen);
}
