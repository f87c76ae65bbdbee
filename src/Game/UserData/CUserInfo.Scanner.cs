namespace Kav.UserData;

// What the collection map, the scanner, the event board and the minigames hand to each other.
public sealed partial class CUserInfo
{
    public readonly int[] m_CurrentScannerRewardStatus = new int[3];

    public int scannerEventId;

    /// <summary>The event of which the player has been told since the game was started.</summary>
    public int notedEventId;

    public bool collectionFromLobby = true;
    public bool isFabricatorGrowthGoalHeroPopupShow;

    public List<CScannerInfoVO> ScannerInfo { get; } = [];

    public int CurrentCollectionIdx { get; private set; }
    public int CurrentCollectionStatus { get; private set; }
    public int CurrentScannerIdx { get; private set; }
    public string CurrentScannerName { get; private set; } = "";
    public int ScanBetLevel => Settings.Current.GetInt(SCAN_BET_LEVEL);
    public int ScanBet { get; private set; }

    public int MiniGameIdx { get; private set; }
    public int MiniGameType { get; private set; }
    public int MiniGameStage { get; private set; }
    public int MiniGameResult { get; private set; }
    public int MiniGameScore { get; private set; }
    public int MiniGameTicketCount { get; private set; }
    public bool IsPlayingMiniGame { get; private set; }
    public bool IsMiniGameWin { get; private set; }
    public bool IsMinigameTutorial { get; private set; }
    public bool IsCompleteMinigameTransition { get; private set; }
    public bool IsMiniGameOver { get; private set; }

    /// <summary>1 to 4 end a minigame at once with 0 to 3 medals.</summary>
    public int MiniGameCheatResult { get; private set; }

    public void SetCurrentCollectionIdx(int index) => CurrentCollectionIdx = index;
    public void SetCurrentCollectionStatus(int status) => CurrentCollectionStatus = status;
    public void SetCurrentScannerIdx(int scanId) => CurrentScannerIdx = scanId;
    public void SetCurrentScannerName(string name) => CurrentScannerName = name;
    public void SetScanBetLevel(int level) => Settings.Current.Set(SCAN_BET_LEVEL, level);
    public void SetScanBet(int bet) => ScanBet = bet;

    public void SetMiniGameIdx(int id) => MiniGameIdx = id;
    public void SetMiniGameType(int type) => MiniGameType = type;
    public void SetMiniGameStage(int stage) => MiniGameStage = stage;
    public void SetMiniGameResult(int result) => MiniGameResult = result;
    public void SetMiniGameScore(int score) => MiniGameScore = score;
    public void SetMiniGameTicketCount(int count) => MiniGameTicketCount = count;
    public void SetMiniGameCheatResult(int result) => MiniGameCheatResult = result;
    public void SetIsPlayingMiniGame(bool isPlaying) => IsPlayingMiniGame = isPlaying;
    public void SetIsMiniGameWin(bool isWin) => IsMiniGameWin = isWin;
    public void SetIsMinigameTutorial(bool isTutorial) => IsMinigameTutorial = isTutorial;
    public void SetIsCompleteMinigameTransition(bool isComplete) => IsCompleteMinigameTransition = isComplete;
    public void SetIsMiniGameOver(bool isOver) => IsMiniGameOver = isOver;

    public CScannerInfoVO? GetScannerInfoById(int scanId) => ScannerInfo.Find(scanner => scanner.ScannerId == scanId);

    public CScannerInfoVO AddScannerInfo(CScannerListPacket packet)
    {
        var scanner = new CScannerInfoVO { ScannerId = packet.scan_id };
        scanner.SetTicketCount(packet.ticket_count);
        ScannerInfo.Add(scanner);
        return scanner;
    }

    internal void ReplaceScannerInfo(IEnumerable<CScannerListPacket> packets)
    {
        ScannerInfo.Clear();

        foreach (var packet in packets)
            AddScannerInfo(packet);
    }
}
