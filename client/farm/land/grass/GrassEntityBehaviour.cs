using Corvane.Gui.Shell;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>A tuft of wild grass. A click harvests it.</summary>
public sealed class GrassEntityBehaviour(SceneId sceneId, GrassEntityData data) : EntityBehaviour
{
    const float GrowTime = .5f;

    public SceneId SceneId => sceneId;

    public GrassEntityData Data => data;

    /// <summary>Removes the tuft from the scene, but not from the profile.</summary>
    public void RemoveFromClient()
    {
        // Frees the cells immediately. The destruction alone would free them only at the end of the frame.
        Despawn();
        this.DestroyObject();
    }

    protected override async Task OnSpawn()
    {
        this.AddToHomeGrid(data.sizeX, data.sizeY, HomeSceneGrid.Flags.Grass);
        if (GameSceneGrass.Get(Scene) is not { } grass)
            return;
        grass.RegisterEntity(this);
        await ReplaceView(data.view.guid);
        if (View.Alive() is not { } view)
            return;
        // The material of ripe trees has a gleam. It tells the player that this grass can be harvested, unlike the decorative grass.
        Foliage.PrepareTree(view, ripe: true);
        view.Object.WorldPosition = FieldSpace.ToWorld(grass.GetViewPosition(data, MathUtils.Round(position)));
        view.Animate(0, 1, GrowTime, size => view.Object.Scale = new(size), Ease.InCubic);
    }

    protected override void OnDespawn()
    {
        this.RemoveFromHomeGrid(data.sizeX, data.sizeY, HomeSceneGrid.Flags.Grass);
        GameSceneGrass.Get(Scene)?.UnregisterEntity(this);
    }

    protected override async Task OnTap()
    {
        if (View.Alive() is { } view)
            await view.PlayClickAnim();
        if (IsDestroyed)
            return;
        SoundConfig.C.grassCollectEvent.PlayOnceInDefault();
        bool hasSpace = await UserGlobal.EnsureEnoughStorageSpace(data.reward, LocationType.Main);
        if (!hasSpace || IsDestroyed)
            return;
        var (position, grass) = (Object.WorldPosition, GameSceneGrass.Get(Scene));
        RemoveFromClient();
        try
        {
            var response = await new Grass.Harvest { sceneId = sceneId };
            DropSystem.Drop(response.rewards ?? [], position);
        }
        catch
        {
            // The request failed, so the tuft is still in the profile.
            grass.Alive()?.OnGrassChanged();
            throw;
        }
    }
}
