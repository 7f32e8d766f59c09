using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>The pier of the hydroplanes, with a <see cref="HydroplanePlaneView"/> for each of the player's planes.</summary>
/// <remarks>The other part reports to analytics when the player reaches the level of an island.</remarks>
public sealed partial class HydroplanEntityBehaviour : CityBuildingBehaviour
{
    /// <summary>The player's planes, by their index in the profile.</summary>
    readonly List<HydroplanePlaneView> _slots = [];

    static Hydroplanes Module => Hydroplanes.InstanceReadonly;

    /// <summary>Plays an animation by its name. The names "leave" and "return" move the first plane, for scenarios.</summary>
    public override async Task<bool> PlayAnimatorAnimAsync(string name)
    {
        var plane = _slots.FirstOrDefault();
        if (plane != null && name == "leave")
            // A plane that is still arriving first comes home. This waits for it.
            await plane.Leave();
        else if (plane != null && name == "return")
            plane.Return();
        else
            return await base.PlayAnimatorAnimAsync(name);
        return true;
    }

    protected override Task ShowBuildingScreen() => isBuilt ? ScreenController.Screen<HydroplanScreen>().Show().WaitForClose() : OfferToBuild();

    protected override async Task OnSpawn()
    {
        FollowIslands();
        OwnWhileSpawned(Hydroplanes.Follow(OnHydroplaneChanged));
        await base.OnSpawn();
    }

    protected override EntityView CreateView(SceneObject model) => new HydroplaneEntityView(model);

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        OnHydroplaneChanged();
    }

    /// <summary>Shows all planes at the pier. Does nothing before the pier has a model, which then calls this method again.</summary>
    void OnHydroplaneChanged()
    {
        if (View.Alive() is not HydroplaneEntityView view)
            return;
        view.SetHydroplaneBuildingLevel(Module.CurrentPlaneCount);
        // Planes for which there is no berth are visible only on the screen of the pier.
        int count = Math.Min(Module.CurrentPlaneCount, LandData.Instance.planeBerths.Length);
        while (_slots.Count < count)
            AddSlot();
        for (int i = 0; i < count; i++)
            UpdateSlot(i);
    }

    void AddSlot()
    {
        var plane = Object.AddChild(new HydroplanePlaneView(this, _slots.Count));
        _slots.Add(plane);
        plane.Spawn(Scene!).Forget();
    }

    void UpdateSlot(int index) => _slots[index].UpdateView();
}
