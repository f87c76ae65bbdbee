/*
 * Offers five gallery pages of controls and small world components. The control page lays out
 * whatever the UIDefaultControls makers return, on a panel in the stage. The motion and line of
 * sight pages first call SetArena for a ground and a camera, then put figures from Hero in front
 * of it, each moved by the component on show. The number page builds its sprites in the world as
 * well, after SpriteShelf.SetStage. Only captions and the toggle go into the stage there.
 */
using Engine.Assets;
using Engine.Graphics;
using Engine.Physics;
using Kav.Assets;
using Kav.Framework.Components;
using Kav.Framework.Sequences;
using static Kav.DevTools.Gallery.WorldSheets;
using static Kav.Ui.Framework.UIDefaultControls;

namespace Kav.DevTools.Gallery;

/// <summary>The controls that code can build, and the small components that move, turn and hide things in the world.</summary>
internal sealed class ComponentShelf : IGalleryShelf
{
    private const string Group = "components";
    private const string Numerals = "numerals";
    private const string Gold = "gold_";

    public IEnumerable<GalleryPage> Pages() =>
    [
        new(Group, "plain controls", ShowControls),
        new(Group, "behaviours", stage => Template.Instantiate("ui/dev/behaviours", stage)),
        new(Group, "sprite numbers", ShowNumbers),
        new(Group, "motion", ShowMotion),
        new(Group, "line of sight", ShowLineOfSight),
    ];

    private static void ShowControls(SceneObject stage)
    {
        const int Columns = 4;
        // The order here is the order in the grid, and the last three start a row of their own,
        // which the placing below counts on.
        Func<Resources, SceneObject>[] makers =
        [
            CreateText, CreateRichText, CreateButton, CreateRichTextButton, CreateDropdown, CreateRichTextDropdown, CreateInputField,
            CreateRichTextInputField, CreateToggle, CreateSlider, CreateMaskSlider, CreateScrollbar, CreateImage, CreateRawImage,
            CreateScrollView,
        ];

        // Their dark text needs a light ground.
        var panel = CreatePanel(Resources.Plain);
        SetParentAndAlign(panel, stage);
        panel.Get<Image>()!.Alpha = 0.8f;

        foreach (var (index, make) in makers.Index())
        {
            // Index 5 gives row 1, column 1, thus x = 420 - 630 = -210 and y = 440 - 150 = 290.
            // Index 14, the scroll view, gives row 3, column 2, thus x = 210 and the fixed y of
            // -200, which leaves the taller controls more room.
            var (row, column) = Math.DivRem(index, Columns);
            var control = make(Resources.Plain);

            SetParentAndAlign(control, panel);
            control.LocalScale = new Vector3(2);
            control.Get<UiRect>()!.AnchoredPosition = new Vector2(column * 420 - 630, row < 3 ? 440 - row * 150 : -200);
            // This line and the next act only on a control that has the component; for the others
            // the assignment is skipped.
            control.Get<Slider>()?.Share = 0.4f;
            control.Get<ScrollView>()?.Content.SizeDelta = new Vector2(120, 300);
        }

        // Found by object name, so these two lines depend on the names that CreateImage and
        // CreateRawImage give.
        panel.Find("Image")!.Get<Image>()!.Show("icon/star");
        panel.Find("RawImage")!.Get<Image>()!.Show("icon/ticket");
    }

    private static void ShowNumbers(SceneObject stage)
    {
        var column = new SceneObject("Numbers") { Position = new Vector3(2, 0, 0) }.Add(new CSpriteLayoutGroup { H_Gap = 2 });
        SpriteShelf.SetStage();

        foreach (var number in (long[])[0, 9999, 12_345, 67_800_000])
            new SceneObject($"{number}", column.Object).Add<CSpriteNumber>().SetUp(true, number, Gold, new SpriteAtlas(Numerals));

        var driven = new SceneObject("Driven", column.Object).Add<CSpriteNumber>();
        driven.Object.Add(new CSpriteNumberController { spritenumber = driven, _atlas = Numerals, prefix = Gold, changenumber = 1L << 42 });
        // The group gets its list by hand, once all five numbers are there, and HeightApply comes
        // after it. A number added later would be missing from the list.
        column.childSpriteObject = [.. column.Object.Children];
        column.HeightApply();
    }

    private static void ShowMotion(SceneObject stage)
    {
        var camera = SetArena();
        (string Title, Action<SceneObject> Dress)[] cases =
        [
            (nameof(SimpleRotate), place => Hero(place).Add(new SimpleRotate { Axis = MoveAxisState.Y, RotateSpeed = 90 })),
            (nameof(AutoRotator), AddCircler),
            (nameof(Billboard), place => Hero(place).Add(new Billboard { freezeXZAxis = true, towardCamValue = 0.5f })),
            (nameof(MoveToTarget), AddFlight),
            (nameof(ExtendedControlClip), AddSequence),
        ];

        foreach (var (index, (title, dress)) in cases.Index())
        {
            // The places stand 3 apart, at x = -4.2, -1.2, 1.8, 4.8 and 7.8. The caption is
            // anchored 2 units nearer to the camera than the figure, and its canvas position is
            // worked out just once, so neither camera nor place should move afterwards.
            var place = new SceneObject(title) { Position = new Vector3(index * 3f - 4.2f, 0, 22) };
            dress(place);
            AddCaption(stage, title, camera.WorldToCanvas(place.Position - Vector3.UnitZ * 2));
        }
    }

    private static void AddCircler(SceneObject place)
    {
        var hero = Hero(place);
        // One unit off the centre of its parent, so that the rotator on the parent carries the
        // hero round in a circle instead of turning it on the spot.
        hero.LocalPosition = Vector3.UnitX;
        hero.Add(new AutoRotator { forceForward = true });
        place.Add<AutoRotator>().SetSpeed(0, 60, 0);
    }

    private static void AddFlight(SceneObject place)
    {
        var target = new SceneObject("Target", place) { LocalPosition = new Vector3(0.8f, 2, 0) };
        var bend = new SceneObject("Bend", place) { LocalPosition = new Vector3(9, 0, 0) };
        var flight = place.Add(new MoveToTarget { _object = Hero(place), _target = target, _control1 = bend, _duration = 2 });

        // The tuple assigns from left to right, so each tick switches the component off and then
        // on again, which starts the flight anew. AddTo ends the ticking with the component.
        flight.Every(3000, Clock.Scaled).Subscribe(_ => (flight.Enabled, flight.Enabled) = (false, true)).AddTo(flight);
    }

    private static void AddSequence(SceneObject place)
    {
        var hero = Hero(place);
        // First throws if no effect has "fx-skills" as its first label, and Labels[0] needs at
        // least one label on each effect that it passes.
        var effect = AssetStore.Current.Catalogue.OfType(nameof(EffectModel)).First(entry => entry.Labels[0] == "fx-skills").Address;
        var player = Template.Instantiate("ui/dev/behaviours_clock", place);

        Effect.Play(effect, place.Position, parent: hero).Object.LocalScale = new Vector3(0.3f);
        player.Get<ExtendedControlTrack>()!.clips.Add(new()
        {
            sourceObject = hero, searchHierarchy = true, start = 0.5f, length = 2, timeScale = 0.5f, offsetRotation = new(0, -60, 0),
        });
    }

    private static void ShowLineOfSight(SceneObject stage)
    {
        var camera = SetArena();
        var wheel = new SceneObject("Guards") { Position = new Vector3(1.8f, 0, 22) };

        // Yaw runs from 0 to 330 in steps of 30, which makes twelve guards on a circle of radius
        // 4.5.
        for (var yaw = 0; yaw < 360; yaw += 30)
        {
            var guard = Hero(wheel);
            guard.LocalPosition = Angles.Direction(yaw) * 4.5f;
            guard.Add<CircleCollider>();
        }

        wheel.Add(new SimpleRotate { Axis = MoveAxisState.Y, RotateSpeed = 15 });
        // The player stands at the hub of the wheel, so the turning guards pass between it and the
        // camera one after another. It has a parent of its own and does not turn with them.
        camera.Object.Add(new MakeTransparent { player = Hero(new SceneObject("Player") { Position = wheel.Position }) });

        var white = camera.Object.Add(new WhiteScreenAfterCameraRender { Enabled = false });
        var toggle = CreateToggle(Resources.Plain).Get<UIToggle>()!;

        SetParentAndAlign(toggle.Object, stage);
        (toggle.Rect.AnchoredPosition, toggle.Object.LocalScale, toggle.IsOn) = (new Vector2(720, 470), new Vector3(2), false);
        (toggle.Object.InChildren<Label>()!.Text, toggle.Object.InChildren<Label>()!.Color) = ("White screen", Theme.Current.Color("gold"));
        // The toggle was set to off before this subscription, which matches the effect's own start
        // with Enabled = false.
        toggle.Changed.Subscribe(isOn => white.Enabled = isOn).AddTo(white);
    }

    /// <summary>
    /// The camera also tells GalleryPage.Open to lay no ground behind the UI, so the world stays
    /// visible.
    /// </summary>
    private static Camera SetArena()
    {
        Arena.Create("arena/bell_square", new Vector2(50, 70));
        return SampleFight.AddCamera(new Vector3(0, 8, 9), new Vector3(0, 1, 22));
    }

    private static SceneObject Hero(SceneObject parent)
    {
        var hero = Figure.Create("figure/linstock", parent).Object;
        // The gallery's camera stands at a lower Z than the figures, so half a turn makes them
        // face it.
        hero.Yaw = 180;
        return hero;
    }
}
