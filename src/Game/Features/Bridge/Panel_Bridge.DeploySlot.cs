using Engine.Graphics;
using Kav.Battle.Rules;
using Kav.Battle.Units;

namespace Kav.Features.Bridge;

public sealed partial class Panel_Bridge
{
    /// <summary>How a hero has come to a place, which decides how its persona shows.</summary>
    internal enum Arrival
    {
        /// <summary>The hero comes with a whole team, or was pushed aside by a swap: the persona stays unseen.</summary>
        Quiet,

        /// <summary>From the list: the persona fades in.</summary>
        Deployed,

        /// <summary>Picked up from another place: the persona is there at once.</summary>
        Moved,
    }

    /// <summary>One plate of the bridge, with the hero that stands on it and the persona behind.</summary>
    public sealed class Group_DeploySlot : DeployPlace
    {
        public Button btn_SelectSlot = null!;
        public Button btn_Release = null!;

        private const float fadeDuration = 0.5f;
        private const int PersonaMilliseconds = 3000;

        private SceneObject trs_Slot = null!;
        private SceneObject trs_Vacant = null!;
        private SceneObject trs_PersonaSlot = null!;
        private SceneObject trs_HeroSlot = null!;
        private SceneObject trs_Beam = null!;
        private Image tex_PersonaImg = null!;
        private FigureView fig_Hero = null!;
        private Image sp_Plate = null!;
        private Image sp_Element = null!;
        private Image sp_ElementSign = null!;
        private Image sp_Weapon = null!;
        private Label txt_Name = null!;
        private Label txt_Level = null!;
        private Panel_Bridge _panel = null!;
        private Lifetime? personaCTS;

        public GridModel_BridgeCell? bridgeOriginModel { get; private set; }

        public bool isDeploy => bridgeOriginModel is not null;

        /// <summary>The hero of this place is the pick.</summary>
        public bool isDeployReady { get; private set; }

        public UiGroup personaCanvas => trs_PersonaSlot.GetOrAdd<UiGroup>();

        /// <summary>Shows the persona for as long as the place is picked, and three seconds more.</summary>
        public async Task PersonaShowAsync(bool isFadeInSkip)
        {
            CancelToken();

            if (!isDeploy)
                return;

            var show = personaCTS = new Lifetime(_panel);

            if (isFadeInSkip)
                personaCanvas.Alpha = 1;
            else
                await PersonaFadeInOut(show, 1);

            await show.Until(() => !isDeployReady);
            await show.Delay(PersonaMilliseconds, Clock.Unscaled);
            await PersonaFadeInOut(show, 0);
        }

        public void CancelToken()
        {
            personaCTS?.Dispose();
            personaCTS = null;
        }

        internal void Attach(Panel_Bridge panel, int place) => (_panel, slotIdx) = (panel, place);

        internal void Show(DeployBoard board, Arrival arrival)
        {
            var (model, wasPicked) = (board[slotIdx], isDeployReady);

            ShowState(board);
            isDeployReady = board.StateOf(slotIdx) == PlaceState.Select;
            btn_Release.SetActive(isDeployReady);
            trs_Slot.SetActive(model is not null);
            trs_Vacant.SetActive(model is null);

            if (model != bridgeOriginModel)
                SetData(model, arrival);
            else if (isDeployReady && !wasPicked)
                PersonaShowAsync(isFadeInSkip: false).Forget();
        }

        internal void HidePersona()
        {
            CancelToken();
            personaCanvas.Alpha = 0;
        }

        /// <summary>Lets the hero cheer and dissolve on the way to the battle.</summary>
        internal void BeamAway(float seconds)
        {
            if (!isDeploy)
                return;

            HidePersona();
            trs_Beam.SetActive(true);
            fig_Hero.Figure.Play("win");
            _panel.Tween(0, 1, seconds, Clock.Unscaled, share => fig_Hero.Figure.Dissolve = share, Ease.InCubic);
        }

        private void SetData(GridModel_BridgeCell? model, Arrival arrival)
        {
            bridgeOriginModel = model;
            trs_Beam.SetActive(false);
            HidePersona();

            if (model?.Hero is not { ActorData: { } actor } hero)
            {
                (fig_Hero.Address, tex_PersonaImg.Picture) = ("", null);
                return;
            }

            var element = actor.element.Word();

            fig_Hero.Address = CLabUtils.FigureAddress(EntityType.Hero, actor.spine);
            fig_Hero.Figure.Dissolve = 0;
            tex_PersonaImg.Picture = UiUtil.LoadTexture($"cast/{model.Persona?.ActorData?.spine}") ?? UiUtil.LoadTexture("mascot/glowing");
            sp_Plate.Color = sp_Element.Color = Theme.Current.Color(element);
            sp_ElementSign.Show($"icon/{element}");
            sp_Weapon.Picture = UiUtil.LoadTexture($"icon/{actor.weapon}");
            txt_Name.Text = hero.ShownName;
            txt_Level.SetAmount(hero.Level);

            if (arrival == Arrival.Quiet)
                return;

            trs_HeroSlot.Get<UiClips>()!.Play(ClipSet.Hit);
            PersonaShowAsync(isFadeInSkip: arrival == Arrival.Moved).Forget();
        }

        private Tween PersonaFadeInOut(Lifetime show, float targetAlpha) =>
            show.Tween(personaCanvas.Alpha, targetAlpha, fadeDuration, Clock.Unscaled, alpha => personaCanvas.Alpha = alpha, Ease.Linear);
    }
}
