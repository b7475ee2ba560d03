// The dialog of the notification that payments have changed what a title covers: for which period,
// and who paid.
#pragma once

#include "core/field_set.h"
#include "printouts/change_notice.h"

#include <optional>

struct WindowServices;
class QWidget;

/// Kept by the caller for a document, they propose what was said of it last.
_TSetP noticeFields();
/// Nothing when the dialog is cancelled. The period of all payments is proposed.
std::optional<_TDokumentZaw::Terms> askNoticeTerms(_TSetP &said, const _TW1 &title,
                                                   const TitleChange &change,
                                                   const WindowServices &services, QWidget *owner);
