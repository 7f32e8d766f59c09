using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Marks a tutorial as not completed, so that it can start again.</summary>
public sealed class ForgetTutorial : Module<Tutorial>.Request
{
    public TutorialId id;

    protected override void Process(Tutorial module) => module.SetState(id, TutorialState.Seen);
}
