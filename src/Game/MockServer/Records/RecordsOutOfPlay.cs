namespace Kav.MockServer.Records;

/// <summary>Records whose id the content does not have. They stay in the save, and come back into play with their content.</summary>
public sealed class RecordsOutOfPlay
{
    public List<MockUserHero> heroes = [];
    public List<MockUserHeroGear> heroGears = [];
    public List<MockUserPersona> personas = [];
    public List<MockUserPersonaSkill> personaSkills = [];
    public List<MockUserPersonaGear> personaGears = [];
    public List<MockUserMaterialItem> materials = [];
    public List<MockUserScanner> scanners = [];
    public List<MockUserClearedStage> clearedStages = [];
}
