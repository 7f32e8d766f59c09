using Corvane.Gui.World;

namespace Corvane.Streets;

/// <summary>A person without a name, with a random model, who admires a new surprise decoration.</summary>
public sealed class RandomCitizenBehaviour : CitizenBehaviour
{
    /// <summary>The voice of a person and the name of the model.</summary>
    public sealed record CitizenData(CitizenType type, string view);

    static readonly CitizenData[] CitizenViews =
    [
        new(CitizenType.Female, "citizen1"),
        new(CitizenType.Male, "citizen2"),
        new(CitizenType.Female, "citizen3"),
        new(CitizenType.Female, "citizen4"),
        new(CitizenType.Male, "citizen5")
    ];

    readonly string _view;

    public RandomCitizenBehaviour() => (spawnedCitizenType, _view) = ChooseView();

    public CitizenType spawnedCitizenType { get; }

    internal static CitizenData ChooseView() => CitizenViews.GetVornRandomElement();

    /// <summary>Makes the person wave, and shows an icon for a good mood above them.</summary>
    /// <returns>The tooltip with the icon, when it has appeared. The caller must close it.</returns>
    public async Task<EmojiTooltip> PlayEmotionsAnim()
    {
        View.Alive()?.Model.PlayAnim("greeting");
        SoundConfig.C.GetCitizenSoundsByType(spawnedCitizenType)?.happy.PlayEntityInDefault(this);
        var tooltip = ui.AddUI(new EmojiTooltip("prosperity"), Bounds.Max.Y);
        await tooltip.Show(this);
        return tooltip;
    }

    protected override Task OnSpawn() => ReplaceView(_view);
}
