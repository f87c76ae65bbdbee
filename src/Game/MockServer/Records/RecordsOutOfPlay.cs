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

    /// <summary>Levels above the present cap, by the index of the hero or persona who has earned them.</summary>
    public Dictionary<long, int> heroLevels = [];

    public Dictionary<long, int> personaLevels = [];
}
