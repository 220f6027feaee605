using MorvellanEngine;
using MorvellanEngine.Paper;

namespace MorvellanUI;

/// Tells why something is refused.
public sealed class PopupNoticeNo : NoticeBase
{
    protected override Node Page { get; } = new PopupPage { Size = (800, 500), Anchor = Vec2.Half };
}
