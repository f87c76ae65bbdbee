using Engine.Animation;
using Kav.Features.Draws.Rules;
using Kav.Features.Lobby;
using Kav.Features.Popups;
using Kav.Sound;

namespace Kav.Features.Draws;

// The results one by one, and the show for a hero or a new persona.
public sealed partial class Fabricator
{
    // In milliseconds of game time.
    private const int CapsulePause = 150;
    private const int HitPause = 10;
    private const int StoneIntro = 1500;
    private const int StoneFinish = 1000;
    private const int BeforeShow = 1000;
    private const int AfterTen = 500;

    private const float ShowSeconds = 3;

    /// <summary>The player has asked to end the running show.</summary>
    private bool waitProcess;

    private SceneObject personaStoneIntro = null!;
    private SceneObject personaStoneFinish = null!;
    private NewcomerStage fabricatorPersonaShow = null!;
    private NewcomerStage fabricatorHeroShow = null!;
    private Label personaName = null!;
    private Label heroName = null!;

    [Child("btn_SkipShow")]
    private Button skipShowBtn = null!;

    private async Task Reveal()
    {
        currentSkipPhase = SkipPhase.Result;
        sp_Waiting.SetActive(false);

        foreach (var (slot, record) in Slots.Zip(_records))
        {
            var card = slot.Reset();

            if (selectedIndex == SelectedIndex.Hero)
                await RevealHero(slot, card, record);
            else if (selectedIndex.IsPersona && !record.isItem)
                await RevealPersona(slot, card, record);
            else
                await RevealItem(slot, card, record);
        }

        if (selectedIndex.IsTen)
            await this.Delay(AfterTen, Clock.Scaled);
    }

    private async Task RevealItem(FabricatorResultItem slot, FabricatorResultCard card, FabricatorData record)
    {
        card.ShowItem(record, record.RarityIn(selectedIndex));
        await OpenCapsule(slot, card, $"reward.{record.RarityIn(selectedIndex).Word()}", IsHeard(record));
    }

    private async Task RevealHero(FabricatorResultItem slot, FabricatorResultCard card, FabricatorData record)
    {
        card.ShowHero(record);
        skipBtn.SetActive(false);
        slot.Play("In");
        card.Play("GridItem_Item_Box_X_Loop");

        // The card stays shut until the newcomer has been on the stage.
        await this.Delay(BeforeShow, Clock.Scaled);
        await Show(fabricatorHeroShow, "Fabricator_Hero_In", Tables.HeroBasicTable[record.idx], heroName, record);
        card.Play("GridItem_Item_Box_Hit");
        Sounds.Play("fab.open");
    }

    private async Task RevealPersona(FabricatorResultItem slot, FabricatorResultCard card, FabricatorData record)
    {
        card.ShowPersona(record);

        if (record.isNew)
        {
            skipBtn.SetActive(false);
            await ShowFor(personaStoneIntro, StoneIntro, "fab.stone");
            await ShowFor(personaStoneFinish, StoneFinish, "fab.shatter");
            await Show(fabricatorPersonaShow, "Fabricator_Persona_In", Tables.PersonaBasicTable[record.idx], personaName, record);
        }

        slot.Play("In");

        if (record.isNew || IsHeard(record))
            Sounds.Play(record.isNew ? "fab.open" : "reward.common");

        if (!record.isNew)
            await PauseUnlessSkipped(CapsulePause);

        card.Play("GridItem_Item_Box_X_Loop_1");
    }

    private async Task OpenCapsule(FabricatorResultItem slot, FabricatorResultCard card, string sound, bool isHeard)
    {
        slot.Play("In");

        if (!isSkip)
            card.Play("GridItem_Item_Box_X_Loop");

        await PauseUnlessSkipped(CapsulePause);
        card.Play("GridItem_Item_Box_Hit");

        if (isHeard)
            Sounds.Play(sound);

        await PauseUnlessSkipped(HitPause);
    }

    // Skipped results all appear in one frame, and only the best of them sounds.
    private bool IsHeard(FabricatorData record) => !isSkip || record == _records.MaxBy(other => other.RarityIn(selectedIndex));

    private async Task PauseUnlessSkipped(int milliseconds)
    {
        if (!isSkip)
            await this.Delay(milliseconds, Clock.Scaled);
    }

    private async Task ShowFor(SceneObject picture, int milliseconds, string sound)
    {
        picture.SetActive(true);
        Sounds.Play(sound);
        await this.Delay(milliseconds, Clock.Scaled);
        picture.SetActive(false);
    }

    private async Task Show(NewcomerStage stage, string state, ActorBasicTableData? actor, Label name, FabricatorData record)
    {
        var end = Time.Scaled + ShowSeconds;

        stage.Object.SetActive(true);
        stage.Introduce(actor, name);
        stage.Object.Get<Animator>()!.Play(state, 0);
        (name.Text, waitProcess) = (record.name, false);
        skipShowBtn.SetActive(true);
        Sounds.Play("reward.legendary");

        await this.Until(() => waitProcess || Time.Scaled >= end);

        skipShowBtn.SetActive(false);
        stage.Object.SetActive(false);
    }

    private async Task SetSkipShow()
    {
        await this.NextFrame();
        waitProcess = true;
    }
}
