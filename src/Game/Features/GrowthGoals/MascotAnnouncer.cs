using Kav.Features.Popups;

namespace Kav.Features.GrowthGoals;

/// <summary>Has Dwindle say things one after the other, and takes him away after the last. It lives and ends with his popup.</summary>
public sealed class MascotAnnouncer : Component
{
    /// <summary>Seconds after which a speech makes way for one that waits.</summary>
    private const float ReadingSeconds = 2.5f;

    /// <summary>Seconds after which a click anywhere else turns an offer down.</summary>
    private const float GraceSeconds = 1;

    private readonly List<(Data_PopupDavuzazSpeech Speech, object? Topic)> _waiting = [];
    private Data_PopupDavuzazSpeech? _speech;
    private float _shownFor;
    private bool _isHeld;

    private static UiManager Ui => UiManager.Instance;

    private static MascotAnnouncer? Speaking => Ui.GetPopup<Popup_Davuzaz_Speech>()?.Object.Get<MascotAnnouncer>();

    private Popup_Davuzaz_Speech Popup => Object.Get<Popup_Davuzaz_Speech>()!;

    /// <param name="topic">Only the newest speech of a topic waits, so that a great win is not talked about for a minute.</param>
    public static void Say(Data_PopupDavuzazSpeech speech, object? topic = null)
    {
        if (Speaking is not { } announcer)
        {
            Ui.OpenPopup<Popup_Davuzaz_Speech>(speech).Object.Add<MascotAnnouncer>()._speech = speech;
        }
        else if (announcer._speech?.msg == speech.msg)
        {
            announcer.Popup.SetData(speech);
            announcer._shownFor = 0;
        }
        else
        {
            announcer._waiting.RemoveAll(other => Equals(other.Topic, topic));
            announcer._waiting.Add((speech, topic));
        }
    }

    /// <summary>The present speech gets its whole time anew, whatever waits behind it.</summary>
    public static void Hold()
    {
        if (Speaking is { } announcer)
            (announcer._shownFor, announcer._isHeld) = (0, true);
    }

    /// <summary>Takes Dwindle away with all that he had still to say.</summary>
    public static void Dismiss()
    {
        if (Speaking is not { } announcer)
            return;

        announcer.Enabled = false;
        Ui.ClosePopupWithFade(announcer.Popup);
    }

    // Whoever chooses something else has answered, however soon, and the next Enter is meant for that.
    protected override void OnCreated() => UiEvents.Current.ClickedAny
        .Where(clicked => _speech is { awaitsAnswer: true } && clicked.Get<Toggle>() != null).Subscribe(_ => Dismiss()).AddTo(this);

    protected override void OnUpdate()
    {
        // Under a loading screen, a guide or a dialog the seconds would run out unseen.
        if (!Popup.IsShown || Ui.TopPopup != Popup || !CSceneModel.Current.Switching.IsCompleted)
            return;

        _shownFor += Time.UnscaledDelta;

        // Went an offer by itself, the Enter that was meant for it would press a button of the screen behind.
        if (_speech is { awaitsAnswer: true })
        {
            if (_shownFor > GraceSeconds && InputState.Current.WasReleased())
                Dismiss();

            return;
        }

        if (_shownFor < (_waiting.Count > 0 && !_isHeld ? ReadingSeconds : VisualizationController.POPUP_DURATION))
            return;

        if (_waiting.Count == 0)
        {
            Dismiss();
            return;
        }

        (_speech, _shownFor, _isHeld) = (_waiting[0].Speech, 0, false);
        _waiting.RemoveAt(0);
        Popup.GoOn(_speech);
    }
}
