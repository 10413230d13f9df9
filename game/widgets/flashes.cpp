#include "game/widgets/flashes.h"

#include "engine/motion/moves.h"

void ColorFlash::OnCreate() {
  if (m_IsSprite) m_SpriteRenderer = node->Get<Sprite>();
  else m_Image = node->Get<Image>();
}

void ColorFlash::OnStart() {
  auto from = m_FlashMaterial ? m_FlashMaterial.Get() : Get<Material>(m_ShaderName);
  if (!from) throw std::runtime_error("m_FlashMaterial Error: there is no material " + m_ShaderName);
  material = from->Copy();
  if (m_IsSprite) m_SpriteRenderer->material = material.get();
  else m_Image->material = material.get();
  if (m_FlashFromStart) Flash();
}

void ColorFlash::Flash() {
  if (m_IsFlashing) return;
  m_IsFlashing = true;
  if (!material) return;
  m_FlashAnimation = Tween::To<float>(
      this, [this] { return material->GetFloat(m_ShaderProperty); },
      [this](float value) { material->SetFloat(m_ShaderProperty, value); }, m_FinalValue, m_Length);
  m_FlashAnimation.Ease(m_Ease).Loops(Forever, Loop::BackAndForth);
}

void ColorFlash::StopFlash() {
  if (!m_IsFlashing) return;
  m_IsFlashing = false;
  m_FlashAnimation.Kill();
  if (material) material->SetFloat(m_ShaderProperty, m_ShaderPropertyDefaultValue);
}

void ColorFlash::SetFlashColor(Color color) {
  if (material) material->SetColor("_FlashColor", color);
}

void ColorFlash::ToggleFlash() {
  LogDebug(m_IsFlashing ? ">> Stopping Flash" : ">> Beginning Flash");
  if (m_IsFlashing) StopFlash();
  else Flash();
}

void ColorFlash::CheckSettings() {
  if (m_Length <= 0) m_Length = 0.1f;
}

// ---- Images

void ColorFlashAlt::OnCreate() {
  Image = node->Get<::Image>();
  cOriginal = Color().Faded(0);
  cTarget = Color().Faded(m_FinalValue);
  Image->color = cOriginal;
}

void ColorFlashAlt::Flash() {
  StopFlash();
  flash = Tint(Image.Get(), cTarget, m_Length).Ease(m_Ease).Loops(Forever, Loop::BackAndForth);
}

void ColorFlashAlt::StopFlash() {
  flash.Kill();
  if (Image) Image->color = cOriginal;
}

void ColorFlashAlt::ToggleFlash() {
  m_Flash = !m_Flash;
  if (m_Flash) Flash();
  else StopFlash();
}

void ColorFlashAlt::CheckSettings() {
  m_FinalValue = std::clamp(m_FinalValue, 0.0f, 1.0f);
  if (m_Length <= 0) m_Length = 0.1f;
}

void IconGlowEffect::OnFrame() { node->Get<Outline>()->color = color.Faded(PingPong(2 * now.time, 1)); }

void GradientInformation::ApplyPropertiesToMaterial(Material& material) const {
  material.SetColor("_Color", TopColor);
  material.SetColor("_Color2", BottomColor);
  material.SetFloat("_Brightness", Brightness);
}

SCENE_NAMES(ColorFlash, m_IsSprite, m_FlashMaterial, m_ShaderName, m_ShaderProperty, m_ShaderPropertyDefaultValue,
            m_FinalValue, m_Length, m_Ease, m_FlashFromStart, Flash, StopFlash, ToggleFlash)
SCENE_NAMES(ColorFlashAlt, m_FinalValue, m_Length, m_Ease, Flash, StopFlash, ToggleFlash)
SCENE_NAMES(IconGlowEffect, color)
