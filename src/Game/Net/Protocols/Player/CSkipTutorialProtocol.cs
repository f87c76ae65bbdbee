using Kav.MockServer;

namespace Kav;

/// <summary>Counts the tutorial's stages as won.</summary>
[CKavProtocol(CProtocolConstants.CMD_SKIP_TOTORIAL, typeof(CSkipTutorialProtocolResponse))]
public sealed class CSkipTutorialProtocol : CProtocolBase<CSkipTutorialProtocolParameter, CSkipTutorialProtocolResponse>
{
    protected override void Apply(CUserInfo user, CSkipTutorialProtocolResponse reply, CSkipTutorialProtocolParameter request)
    {
        user.AddUserResources(reply.changed_resources);

        foreach (var stage in reply.cleared_stages)
        {
            user.AddOrUpdateUserClearedStage(stage.ToVO());
            user.MoveTo(stage.stage_id, hasWon: true);
        }

        user.SetStars(reply.star);
    }

    protected override CSkipTutorialProtocolResponse ReceiveMock(MockCommonServer server, CSkipTutorialProtocolParameter request) =>
        server.SkipTutorial();
}

public sealed class CSkipTutorialProtocolParameter : ProtocolParameterBase<CSkipTutorialProtocolResponse>;

public sealed class CSkipTutorialProtocolResponse : IProtocolResponse
{
    public int current_stage_id;
    public long star;
    public CChangedResourcePacket[] changed_resources = [];
    public CUserClearedStagePacket[] cleared_stages = [];
}
