using Engine.Assets;
using Engine.Assets.Pictures;
using Kav.Assets;
using Kav.Assets.Data;
using Kav.Features.Scanner;

namespace Kav.Minigames.Shooter;

/// <summary>What all stages of the arena shooter share, as content/records/minigames/shooter.yaml has it. Lengths are units.</summary>
public sealed record ShooterScene(
    float PixelsPerUnit, Vector2 Arena, CameraValues Camera, HeroValues Hero, SpawnerValues Spawner, Vector2[] Beacons,
    ProjectileTemplate[] Projectiles, Water[] Waters, MiniGameSounds Sounds) : ICheckedRecord
{
    internal const string Folder = $"{CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/MiniGame/MiniGame_2";

    public static ShooterScene Load() => AssetStore.Current.Load<ShooterScene>($"{Folder}/Scene.asset");

    public IEnumerable<string> Faults() =>
        RecordFaults.MissingPictures(Waters.Select(water => water.Sea))
            .Concat(Waters.Length == MiniGameZones.Count ? [] : ["Each zone needs its water."])
            .Concat(Sounds.Faults());
}

/// <param name="Lag">The seconds by which the camera trails the hero.</param>
/// <param name="Margin">How far beyond the arena the screen may reach.</param>
public sealed record CameraValues(float Lag, float Margin);

/// <param name="Muzzle">How far from the hero's middle a shot starts.</param>
public sealed record HeroValues(float Hp, float GetItemDistance, float AttackCoolTime, float Muzzle);

/// <param name="HeroDistance">A new mission object lies farther than this from the hero.</param>
/// <param name="MinDistance">The hero takes a mission object that is nearer than this.</param>
/// <param name="ItemHideDistance">The arrow shows while the mission object is farther than this.</param>
public sealed record SpawnerValues(float HeroDistance, float MinDistance, float ItemHideDistance);

public sealed record ProjectileTemplate(Picture Picture, float Mass);

/// <summary>How one zone's water looks.</summary>
/// <param name="Sea">The address of the floor, which is large and loaded only when it is played.</param>
/// <param name="Ripples">The alpha of the net of light.</param>
/// <param name="Fog">The number of fog banks.</param>
public sealed record Water(string Sea, float Ripples, int Fog);

internal sealed class ShooterSceneReader : DataAssetReader<ShooterScene>;
