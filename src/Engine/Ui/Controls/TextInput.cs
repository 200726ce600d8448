namespace Engine;

/// <summary>A field in which the player writes one line of text.</summary>
public sealed class TextInput : Selectable, IPointerClickHandler, IInitializePotentialDragHandler, IDragHandler, ISubmitHandler, IUpdateSelectedHandler
{
    private const float RepeatDelay = 0.4f;
    private const float RepeatInterval = 0.035f;
    private const float BlinkSeconds = 0.53f;

    private static readonly KeyCode[] s_editingKeys = [KeyCode.LeftArrow, KeyCode.RightArrow, KeyCode.Home, KeyCode.End, KeyCode.Backspace, KeyCode.Delete];
    private static readonly KeyCode[] s_commandKeys = [KeyCode.LeftControl, KeyCode.RightControl, KeyCode.LeftSystem, KeyCode.RightSystem];
    private static readonly KeyCode[] s_endingKeys = [KeyCode.Return, KeyCode.KeypadEnter, KeyCode.Escape, KeyCode.Tab];

    private readonly EditedText m_text = new();
    private KeyCode m_heldKey;
    private double m_repeatAt;
    private double m_blinkFrom;

    /// <summary>The field in which the player writes at the moment, or null. Keys belong to it alone; enter and escape end it, and so does a gamepad's east button.</summary>
    public static TextInput? Active { get; private set; }

    /// <summary>Shows what was written.</summary>
    public Text Label { get; set; } = null!;

    /// <summary>Shown while the field is empty.</summary>
    public SceneObject? Placeholder { get; set; }

    /// <summary>A thin element inside of the label's parent, which marks where one writes.</summary>
    public RectTransform Caret { get; set; } = null!;

    /// <summary>Lies behind what is selected.</summary>
    public RectTransform Selection { get; set; } = null!;

    /// <summary>Shown while the player writes.</summary>
    public SceneObject? Focus { get; set; }

    public int MaxLength
    {
        get => m_text.MaxLength;
        set => m_text.MaxLength = value;
    }

    /// <summary>Comes with each change that the player makes.</summary>
    public EngineEvent<string> OnValueChanged { get; } = new();

    /// <summary>Comes when the player has finished.</summary>
    public EngineEvent<string> OnEndEdit { get; } = new();

    public string Value
    {
        get => m_text.Text;
        set
        {
            m_text.Text = value;
            Show();
        }
    }

    /// <summary>Says which characters may be written.</summary>
    public Func<char, bool> Accepts
    {
        get => m_text.Accepts;
        set => m_text.Accepts = value;
    }

    /// <summary>Whether the player writes in this field.</summary>
    public bool IsEditing => ReferenceEquals(Active, this);

    /// <summary>Lets the player write, with everything selected.</summary>
    public void Activate()
    {
        if (!IsEditing && IsInteractable)
        {
            Active = this;
            Screen.ListenForText(true);
            m_text.SelectAll();
            Show();
        }
    }

    public void Deactivate()
    {
        if (IsEditing)
        {
            Active = null;
            Screen.ListenForText(false);
            m_text.MoveTo(m_text.Text.Length, select: false);
            Show();
            OnEndEdit.Invoke(m_text.Text);
        }
    }

    public void MoveCaretToEnd()
    {
        m_text.MoveTo(m_text.Text.Length, select: false);
        Show();
    }

    public void OnPointerClick(PointerEventData eventData) => Activate();

    public void OnInitializePotentialDrag(PointerEventData eventData)
    {
        if (IsEditing)
        {
            m_text.MoveTo(LetterAt(eventData.Position), select: false);
            Show();
        }
    }

    public void OnDrag(PointerEventData eventData)
    {
        if (IsEditing)
        {
            m_text.MoveTo(LetterAt(eventData.Position), select: true);
            Show();
        }
    }

    /// <summary>Begins to write, or ends it.</summary>
    public void OnSubmit(BaseEventData eventData)
    {
        if (IsEditing)
        {
            Deactivate();
        }
        else
        {
            Activate();
        }
    }

    public override void OnMove(AxisEventData eventData)
    {
        if (!IsEditing)
        {
            base.OnMove(eventData);
        }
    }

    public override void OnDeselect(BaseEventData eventData)
    {
        Deactivate();
        base.OnDeselect(eventData);
    }

    public void OnUpdateSelected(BaseEventData eventData)
    {
        if (!IsEditing)
        {
            return;
        }
        string before = m_text.Text;
        bool command = Array.Exists(s_commandKeys, Input.IsKeyTyped) && !Input.IsKeyTyped(KeyCode.RightAlt);           // both together write letters on some keyboards
        if (command)
        {
            RunCommand();
        }
        else if (Input.TypedText.Length > 0)
        {
            m_text.Write(Input.TypedText);
        }
        Edit(PressedKey(), word: command, select: Input.IsKeyTyped(KeyCode.LeftShift) || Input.IsKeyTyped(KeyCode.RightShift));
        if (m_text.Text != before)
        {
            OnValueChanged.Invoke(m_text.Text);
        }
        if (Array.Exists(s_endingKeys, Input.WasKeyTyped) || Input.GetKeyDown(KeyCode.GamepadEast))
        {
            Deactivate();
        }
        Show();
    }

    protected internal override void Awake()
    {
        Label.ReadsMarks = false;
        Value = Label.Content.Trim();
    }

    protected internal override void OnDisable()
    {
        Deactivate();
        base.OnDisable();
    }

    private void RunCommand()
    {
        if (Input.WasKeyTyped(KeyCode.A))
        {
            m_text.SelectAll();
        }
        else if (Input.WasKeyTyped(KeyCode.V))
        {
            m_text.Write(Application.Clipboard);
        }
        else if ((Input.WasKeyTyped(KeyCode.C) || Input.WasKeyTyped(KeyCode.X)) && m_text.Selected.Length > 0)
        {
            Application.Clipboard = m_text.Selected;
            if (Input.WasKeyTyped(KeyCode.X))
            {
                m_text.Write("");
            }
        }
    }

    /// <summary>The editing key that went down in this frame, or one that is held and due again.</summary>
    private KeyCode PressedKey()
    {
        KeyCode pressed = Array.Find(s_editingKeys, Input.WasKeyTyped);
        if (pressed != KeyCode.None)
        {
            (m_heldKey, m_repeatAt) = (pressed, Time.UnscaledNow + RepeatDelay);
            return pressed;
        }
        if (m_heldKey == KeyCode.None || !Input.IsKeyTyped(m_heldKey))
        {
            return m_heldKey = KeyCode.None;
        }
        if (Time.UnscaledNow < m_repeatAt)
        {
            return KeyCode.None;
        }
        m_repeatAt += RepeatInterval;
        return m_heldKey;
    }

    private void Edit(KeyCode key, bool word, bool select)
    {
        switch (key)
        {
            case KeyCode.LeftArrow or KeyCode.RightArrow:
                m_text.Move(key == KeyCode.RightArrow != TextShaper.IsRightToLeft(m_text.Text) ? 1 : -1, word, select);
                break;
            case KeyCode.Home or KeyCode.End:
                m_text.MoveTo(key == KeyCode.Home ? 0 : m_text.Text.Length, select);
                break;
            case KeyCode.Backspace or KeyCode.Delete:
                m_text.Delete(forwards: key == KeyCode.Delete, word);
                break;
            default:
                return;
        }
        m_blinkFrom = Time.UnscaledNow;
    }

    private int LetterAt(Vector2 pixel) => Label.PlaceAt(Label.RectTransform.FromScreen(pixel).X);

    private void Show()
    {
        Label.Content = m_text.Text;
        Placeholder.OrNull()?.SetActive(m_text.Text.Length == 0 && !IsEditing);
        Focus.OrNull()?.SetActive(IsEditing);
        bool blinks = (Time.UnscaledNow - m_blinkFrom) / BlinkSeconds % 2 < 1;
        Caret.SceneObject.SetActive(IsEditing && blinks);
        Selection.SceneObject.SetActive(IsEditing && m_text.Caret != m_text.Anchor);
        if (IsEditing)
        {
            float left = Label.Rect.X, start = Label.EdgeOf(m_text.SelectionStart) - left, end = Label.EdgeOf(m_text.SelectionEnd) - left;
            Caret.AnchoredPosition = new Vector2(Label.EdgeOf(m_text.Caret) - left, Caret.AnchoredPosition.Y);
            Selection.AnchoredPosition = new Vector2(Math.Min(start, end), Selection.AnchoredPosition.Y);
            Selection.SizeDelta = new Vector2(Math.Abs(end - start), Selection.SizeDelta.Y);
        }
    }
}
