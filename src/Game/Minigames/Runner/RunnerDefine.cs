namespace Kav.Minigames.Runner;

/// <summary>The runner's constants: modes, events, tags, layers, and the names of clips and sounds.</summary>
public static class RunnerDefine
{
    /// <summary>The width of a road tile in world units, which are canvas units. Speeds are in tiles a second.</summary>
    public const float UnitSize = 192;

    /// <summary>The world x where the field ends on the right, at every shape of the screen.</summary>
    public static readonly float ScreenEdge = Canvas.Core.Max.X;

    public enum E_Mode { Normal, Collect, Escape, Boss }

    public enum E_Event { Ready, Start, Phase, PhaseChangeResource, Win, Lose, ShowResult }

    public enum E_MapElementType { Road, Obstacle, Trigger, Monster, Item, Coin, Deadline, TriggerBoss }

    public enum E_BossSkillType { Rush, Laser, Ball }

    [Flags]
    public enum BossAttackPosition { None = 0, Low = 1, Mid = 2, High = 4, Max = int.MaxValue }

    /// <summary>Effects are found in the runner's record by these names.</summary>
    public enum Sound
    {
        Jump, Win, Timer,
        Char_Hit = 100, Char_Run_1, Char_Run_2, Char_Run_3, Char_Run_4, Char_Run_5, Char_Jump_1, Char_Jump_2, Char_Jump_3, Char_Slide,
        Boss_Attack_1 = 200, Boss_Attack_2, Boss_Attack_3, Boss_Hit, Boss_Attack_Ball, Boss_Attack_Laser, Boss_Clear, Boss_Intro,
        Boss_Attack_Ball_Half, Boss_Attack_Laser_Half,
        Block_Cave_Rock = 300, Block_Fire_Loop, Block_Flower_Appear_1, Block_Flower_Appear_2, Block_Flower_Appear_3, Block_Stalactite_1,
        Block_Stalactite_2, Block_Stalactite_3, Block_Stalactite_4, Block_Stalactite_Many, Block_Log, Block_Lava_Appear,
        Bird_Roar = 350,
        Item_Acuqire_Common = 400, Item_Laser_Attack, Item_Shield_Acquire, Item_Slow_Acquire, Item_Magnet_Acquire, Item_Timer_Acquire,
        Item_Life_Acquire,
        UI_SpeedUp_Popup = 500, UI_Defeat, UI_Timer_Start, UI_Heart_Damage,
        UI_Medal = 600, UI_Coin_Acquire_1, UI_Coin_Acquire_2, UI_Coin_Acquire_3, UI_Coin_Acquire_Gold,
        BGM_Normal_1 = 700, BGM_Normal_2, BGM_Normal_3, BGM_Boss_Intro, BGM_Boss_1, BGM_Boss_2, BGM_Boss_3, BGM_Escape_1, BGM_Escape_2,
        BGM_Escape_3,
    }

    public static class Tag
    {
        public const string Player = "Player", TakeArea = "Persona", Ground = "ship", Obstacle = "Block", Item = "Item";
    }

    public static class Layer
    {
        public const int Player = Layers.Hero, Enemy = Layers.Enemy, Ground = Layers.Water, Obstacle = Layers.Bullet, Item = Layers.Item;
    }

    public static class AnimationName
    {
        public static class Player
        {
            public const string Idle = "idle", Run = "run", Run2 = "run2", Jump = "jump1", Jump2 = "jump2", Slide = "slide";
            public const string Damage = "hit", Out = "out", Hit = "hit", Attack = "attack";
        }

        public static class Obstacle
        {
            public const string On = "on", Loop = "loop", Appear = "appear", Hit = "hit", Fall = "fall", Break = "break";
        }

        public static class Item
        {
            public const string Loop = "loop", Out = "out", Appear = "appear", Appear1 = "appear1", Appear2 = "appear2", Hit = "hit";
            public const string In = "in", Win = "win", On = "on", Off = "off", Disappear = "disappear";
        }

        public static class Monster
        {
            public const string Run1 = "run1", Run2 = "run2", Attack = "attack", Attack2 = "attack2", Fly = "fly", Idle = "idle";
        }

        public static class Boss
        {
            public const string Attack1 = "attack1", Attack1_Loop = "attack1_loop", Attack2 = "attack2", Attack3 = "attack3";
            public const string Out = "out", Hit = "hit", Idle = "idle";
        }

        public static class Medal
        {
            public const string Win = "win", Loop = "loop";
        }
    }

    /// <summary>What a phase adds to the names of templates and road sprites.</summary>
    public static class ResourcePhaseExName
    {
        public const string Jungle_Night = "Night", Cave_Morning = "Cave", Cave_Night = "Cave";
    }

    public static class Path
    {
        public const string AddressableRoot = $"{Assets.CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/MiniGame/MiniGame_1";
        public const string AddressableSprite = "runner/road";
        public const string RunnerScene = "scenes/Runner";
    }

    /// <summary>The keys under which the enemies' behaviour trees keep their values.</summary>
    public static class Blackboard
    {
        public const string Target = "target", IsAttackCompleted = "isAttackCompleted", IsChase = "isChase", IsForward = "isForward";
        public const string Damage = "isHit", AttackIndex = "attackIndex", AttackPos = "attackPos", AttackScale = "attackScale";
    }
}
